#include "server/Endpoint.h"
#include "server/Raids.h"

namespace server {
namespace {

/// The gifts come by mail, so that none is lost with an answer. Asked again, it answers the same and mails nothing.
Answer<RSRaidRewardPacketBody> TakeRaidReward(Call& call, const RQRaidRewardPacketBody& request) {
    FightRaids(call);
    const std::optional<RaidBossData> boss = FindRaidBoss(call, request.bossKey);
    if (!boss || !boss->part) return ResponseError::GUILD_NOT_MEMBER;
    if (boss->result != 1) return ResponseError::NOT_ALLOWED_ACCESS;
    const std::optional<std::vector<RewardItem>> gifts = MailRaidGifts(call, *boss);
    if (!gifts) return ResponseError::GUILD_TOO_LATE;
    return RSRaidRewardPacketBody{*gifts};
}

const Endpoint kEndpoint(TakeRaidReward, Access::Player);

} // namespace
} // namespace server
