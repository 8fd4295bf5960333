/*
 * Sends the raid requests through `AskAboutGuild`, each with the caller's callback. Three of them
 * also pass a lambda that carries the answer into `GuildManager`; the boss log has none, so its
 * body reaches only the callback. The list answer may also bring a season prize to show, and the
 * reward answer goes through `Grant` into the save.
 */
#include "game/social/raid/RaidRequests.h"

#include "game/analytics/LogManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/social/guild/AskAboutGuild.h"
#include "game/social/guild/GuildManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"

namespace game {
namespace {

/// The row for all who come after the hundredth.
constexpr int kLastRewardedRank = 101;

/// The prize itself comes by mail.
void ShowSeasonPrize(int rank) {
    if (rank < 1) return;
    // Ranks above 101 share one row: rank 350 reads row 101, while rank 57 reads its own.
    const auto prize = TableStore::GetNullableData<RaidRankingRewardTable>(std::min(rank, kLastRewardedRank));
    if (!prize) return;
    MailBadge::Set(true);
    UIEventRewardPopup::Open(prize->rewardId, prize->rewardCount, UIEventRewardPopup::kUntilTapped,
                             TextTables::GetText(TextId::FindInMailbox));
}

void Grant(const std::vector<RewardItem>& received) {
    CachingManager& save = *CachingManager::Instance();
    for (const RewardItem& reward : received) {
        // An item that comes by mail only lights the mail badge. Adding it to the save here too
        // would count it twice.
        if (reward.byMail == 0) save.AddItem(reward.itemId, reward.quantity);
        else MailBadge::Set(true);
        LogManager::RewardItemLogSend(reward, "Raid");
    }
    // The write follows the loop, so one call covers all the items, and it precedes the event that
    // tells listeners the goods have changed.
    save.WriteDirtyCaching();
    UIEvent::Invoke<EventGoodsChange>();
}

} // namespace

Sent RequestRaidList(Response<RSRaidListPacketBody> callback) {
    return AskAboutGuild<RSRaidListPacketBody>(
        RQRaidListPacketBody(), std::move(callback), [](const RSRaidListPacketBody& body) {
            GuildManager::Instance()->SetRaidInfo(body.bossId, body.end, body.raidbosss);
            ShowSeasonPrize(body.lastrank);
            UIEvent::Invoke<EventGuildBadgeRefresh>();
        });
}

Sent RequestRaidBossLog(int64_t bossKey, Response<RSRaidBossLogPacketBody> callback) {
    return AskAboutGuild<RSRaidBossLogPacketBody>(RQRaidBossLogPacketBody{bossKey}, std::move(callback));
}

Sent RequestRaidRankList(Response<RSRaidRankListPacketBody> callback) {
    const RQRaidRankListPacketBody request{GuildManager::Instance()->MyGuildID()};
    return AskAboutGuild<RSRaidRankListPacketBody>(
        request, std::move(callback),
        [](const RSRaidRankListPacketBody& body) { GuildManager::Instance()->SetRaidRankList(body); });
}

Sent RequestRaidReward(const RaidBossData& boss, Response<RSRaidRewardPacketBody> callback) {
    const RQRaidRewardPacketBody request{boss.bossKey, boss.lv, boss.season};
    // The key is copied into the lambda because `boss` is a reference that may no longer be valid
    // when the answer arrives.
    const auto apply = [key = boss.bossKey](const RSRaidRewardPacketBody& body) {
        GuildManager::Instance()->SetRewardedRaidBoss(key);
        Grant(body.received);
        UIEvent::Invoke<EventGuildBadgeRefresh>();
    };
    return AskAboutGuild<RSRaidRewardPacketBody>(request, std::move(callback), apply);
}

} // namespace game
