/*
 * Draws one boss in the raid page's list and passes its two buttons on to the page. `SetInfo` says
 * which boss the row stands for, `SetCallback` what its buttons do.
 */
#include "game/social/raid/UIScrollItemGuildMission.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/raid/UIRaidBossImageHelper.h"
#include "game/social/raid/UIRaidBossSummary.h"

namespace game {

DESCRIBE(UIScrollItemGuildMission) {
    FIELD(mBossIcon);
    FIELD(mBoss);
    FIELD(mRewardButton);
    OPERATION(OnClickRecord);
    OPERATION(OnClickReward);
}

void UIScrollItemGuildMission::SetInfo(const RaidBossData& boss) {
    // Only the key is kept, so a tap names the boss and the page looks up its present state.
    mBossKey = boss.bossKey;
    mBossIcon->SetInfo(boss.bossId);
    mBoss->Show(boss);
    mRewardButton->SetActive(GuildManager::HasRewardToClaim(boss));
}

void UIScrollItemGuildMission::SetCallback(OnClick onRecord, OnClick onReward) {
    mOnClickRecord = std::move(onRecord);
    mOnClickReward = std::move(onReward);
}

} // namespace game
