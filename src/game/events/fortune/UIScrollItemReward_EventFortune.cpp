/*
 * Fills the row of one level with its number and the prizes of its gacha, on one background for
 * the next cookie and another for the rest.
 */
#include "game/events/fortune/UIScrollItemReward_EventFortune.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/events/fortune/Fortune.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIScrollItemReward_EventFortune) {
    FIELD(mBG);
    FIELD(mLevel);
    FIELD(mStandardItems);
}

void UIScrollItemReward_EventFortune::SetInfo(const EventFortuneTable& level, bool isNext) {
    ShowOnly(mBG, isNext ? 0 : 1);
    // Each background has its own label, so all get the number, whichever is shown.
    for (const Link<Label>& label : mLevel) label->SetText(FilledText(TextId::FortuneLevel, FortuneLevelNumber(level)));

    ShowGachaPrizes(mStandardItems, level.gachaType);
}

} // namespace game
