#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/RaidBodies.h"

namespace game {

/// With success `GuildManager` knows the season and the guild's bosses. If a season has ended, its prize is shown.
Sent RequestRaidList(Response<RSRaidListPacketBody> callback);
Sent RequestRaidBossLog(int64_t bossKey, Response<RSRaidBossLogPacketBody> callback);
/// With success `GuildManager` has the rankings.
Sent RequestRaidRankList(Response<RSRaidRankListPacketBody> callback);
/// With success the player has the reward, except for what comes by mail.
Sent RequestRaidReward(const RaidBossData& boss, Response<RSRaidRewardPacketBody> callback);

} // namespace game
