/*
 * Shows the pass's level and the medals towards the next, all from one `PassProgress`. It doesn't
 * follow changes by itself: `Refresh` has to be called whenever the medals may have changed.
 */
#include "game/events/battlepass/PassMeter.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/events/battlepass/BattlePass.h"
#include "game/frame/Ratio.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(PassMeter) {
    FIELD(mPlayPassLevel);
    FIELD(mPlayPassValue);
    FIELD(mLevelPersentSlider);
}

void PassMeter::Refresh() {
    const PassProgress progress = GetPassProgress();
    // The level being worked on: 4 when three of ten are complete. The limit keeps it from passing
    // the last one.
    const int level = std::min(progress.reached + 1, progress.levels);
    const bool isFull = progress.IsComplete();
    mPlayPassLevel->SetText(isFull ? std::string(TextTables::GetText(TextId::Full))
                                   : FilledText(TextId::PassLevel, level));
    mPlayPassValue->Object().SetActive(!isFull);
    mPlayPassValue->SetText(UIUtils::GetCountComma(progress.value) + "/" + UIUtils::GetCountComma(progress.goal));
    // A complete pass has both value and goal at 0, so the full bar is set outright and not taken
    // from the ratio.
    mLevelPersentSlider->SetValue(isFull ? 1 : Ratio(progress.value, progress.goal));
}

} // namespace game
