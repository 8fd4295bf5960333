/*
 * Fills a member's row in a boss's record: the player, the damage as number, percentage and bar,
 * the count of battles, and the mark of the guild's leader. A tap asks for that player's details.
 */
#include "game/social/raid/UIScrollItemGuildRaidRecord.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Ratio.h"
#include "game/social/UIUserInfoPopup.h"
#include "game/social/guild/GuildManager.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIScrollItemGuildRaidRecord) {
    FIELD(mHpPercentLabel);
    FIELD(mHpBar);
    FIELD(mTryCountLabel);
    FIELD(mRaidPointLabel);
    FIELD(mLeaderObj);
    OPERATION(OnButtonUserDetail);
}

void UIScrollItemGuildRaidRecord::SetInfo(const RaidBossLogData& log, int64_t maxHp, int maxDamage) {
    // The row keeps its own copy, because `OnButtonUserDetail` needs the player long after this
    // call.
    mRecordData = log;
    Show({.name = log.userName, .avatar = log.charId});
    // Label and bar use different scales. With 300 damage, `maxHp` 1000 and `maxDamage` 600, the
    // label stands for 30 percent of the boss's health, while the bar is half full.
    mHpPercentLabel->SetText(UIUtils::GetCountPersent(Percent(log.damage, maxHp)));
    mHpBar->SetValue(Ratio(log.damage, maxDamage));
    mTryCountLabel->SetText(UIUtils::GetCountForX(log.battlecnt));
    mRaidPointLabel->SetText(UIUtils::GetCountComma(log.damage));
    mLeaderObj->SetActive(GuildManager::Instance()->IsMyGuildLeader(log.userKey));
}

void UIScrollItemGuildRaidRecord::OnButtonUserDetail() {
    UIUserInfoPopup::Ask(mRecordData.userKey, mRecordData.userName, mRecordData.charId);
}

} // namespace game
