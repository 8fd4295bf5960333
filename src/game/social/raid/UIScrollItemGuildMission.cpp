#include "game/social/raid/UIScrollItemGuildMission.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Format.h"
#include "game/frame/Ratio.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/raid/UIRaidBossImageHelper.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

DESCRIBE(UIScrollItemGuildMission) {
    FIELD(mBossIcon);
    FIELD(mLevelLabel);
    FIELD(mSummonerLabel);
    FIELD(mSummonerGroup);
    FIELD(mHpLabel);
    FIELD(mHpBar);
    FIELD(mRewardButton);
    OPERATION(OnClickRecord);
    OPERATION(OnClickReward);
}

void UIScrollItemGuildMission::SetInfo(const RaidBossData& boss) {
    mBossKey = boss.bossKey;
    mBossIcon->SetInfo(boss.bossId);
    mLevelLabel->SetText(Text::Format(TextTables::GetText(TextId::Level), boss.lv));
    mSummonerGroup->SetActive(!boss.summoner.empty());
    mSummonerLabel->SetText(Text::Format(TextTables::GetText(TextId::RaidWokenBy), boss.summoner));
    mHpLabel->SetText(fmt::format("{}/{}", boss.remainHp, boss.maxHp));
    mHpBar->SetValue(Ratio(boss.remainHp, boss.maxHp));
    mRewardButton->SetActive(GuildManager::HasRewardToClaim(boss));
}

void UIScrollItemGuildMission::SetCallback(OnClick onRecord, OnClick onReward) {
    mOnClickRecord = std::move(onRecord);
    mOnClickReward = std::move(onReward);
}

} // namespace game
