/*
 * Fills the labels and the health bar for one boss, or puts dashes and an empty bar in their
 * place. Both methods set the same four parts, so a switch from one to the other leaves nothing
 * behind from the boss shown before.
 */
#include "game/social/raid/UIRaidBossSummary.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Ratio.h"
#include "game/protocol/RaidBodies.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIRaidBossSummary) {
    FIELD(mLevel);
    FIELD(mHealth);
    FIELD(mHealthNumbers);
    FIELD(mSummoner);
}

void UIRaidBossSummary::Show(const RaidBossData& boss) {
    mLevel->SetText(FilledText(TextId::Level, boss.lv));
    mHealth->SetValue(Ratio(boss.remainHp, boss.maxHp));
    mHealthNumbers->SetText(UIUtils::GetCountComma(boss.remainHp) + "/" + UIUtils::GetCountComma(boss.maxHp));
    mSummoner->SetText(FilledText(TextId::RaidWokenBy, boss.summoner));
    // A boss without a summoner's name hides the whole line, which would otherwise be a sentence
    // with a gap.
    mSummoner->Object().SetActive(!boss.summoner.empty());
}

void UIRaidBossSummary::ShowNothing() {
    mLevel->SetText("-");
    mHealth->SetValue(0);
    mHealthNumbers->SetText("-");
    mSummoner->Object().SetActive(false);
}

} // namespace game
