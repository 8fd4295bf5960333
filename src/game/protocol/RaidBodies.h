/*
 * Declares the messages for guild raids: the list of bosses, the attacks on one boss, the rankings
 * and the reward. A `bossKey` from the list is what the log and reward requests send back to pick
 * a boss. None of these requests sets `kIsChange`.
 */
#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/protocol/RewardItem.h"

namespace game {

struct RaidBossData {
    int64_t bossKey = 0;
    int64_t season = 0;
    int16_t bossId = 0; ///< A row of `RaidBossTable`.
    int16_t lv = 0;
    int64_t remainHp = 0;
    int64_t damageSum = 0;
    int64_t expire = 0;
    std::string summoner;
    int mapid = 0;
    int16_t result = 0;
    bool rewarded = false;
    bool part = false; ///< The player has taken part.
    // Being 0 on arrival, it has to be filled in before `remainHp` is divided by it.
    int64_t maxHp = 0; ///< From the table; the server leaves it at 0.

    DESCRIBED(RaidBossData);
};

/// A member's attacks on one boss.
struct RaidBossLogData {
    int64_t userKey = 0;
    std::string userName;
    int charId = 0;
    int charlv = 0;
    // Only 32 bits wide, unlike `remainHp`. Widen it before adding up entries: two of
    // 1,500,000,000 already overflow an `int`.
    int damage = 0;
    int battlecnt = 0;

    DESCRIBED(RaidBossLogData);
};

struct RQRaidListPacketBody {
    static constexpr std::string_view kApi = "api/raid/list";

    DESCRIBED(RQRaidListPacketBody);
};

struct RSRaidListPacketBody {
    int bossId = 0; ///< The season's.
    int64_t end = 0;
    std::vector<RaidBossData> raidbosss;
    // The default 0 already means none, so an untouched answer shows no rank.
    int lastrank = 0; ///< Last season's; below 1 for none.

    DESCRIBED(RSRaidListPacketBody);
};

struct RQRaidBossLogPacketBody {
    static constexpr std::string_view kApi = "api/raid/bosslog";

    int64_t bossKey = 0;

    DESCRIBED(RQRaidBossLogPacketBody);
};

struct RSRaidBossLogPacketBody {
    std::vector<RaidBossLogData> raidBossLogs;

    DESCRIBED(RSRaidBossLogPacketBody);
};

struct RQRaidRankListPacketBody {
    static constexpr std::string_view kApi = "api/raid/ranklist";

    int64_t id = 0;

    DESCRIBED(RQRaidRankListPacketBody);
};

struct RSRaidRankListPacketBody {
    int deptRank = 0;
    int deptPoint = 0;
    // The guilds' ranking and the players' below it use different record types, both of which come
    // in through `GuildBodies.h`.
    std::vector<GuildRankData> top100;
    int userRank = 0;
    int userPoint = 0;
    std::vector<UserRankData> usertop100;

    DESCRIBED(RSRaidRankListPacketBody);
};

struct RQRaidRewardPacketBody {
    static constexpr std::string_view kApi = "api/raid/reward";

    // These three have the same types as `bossKey`, `lv` and `season` in `RaidBossData`, so they
    // can be copied from a listed boss without narrowing.
    int64_t bossKey = 0;
    int16_t bosslv = 0;
    int64_t season = 0;

    DESCRIBED(RQRaidRewardPacketBody);
};

struct RSRaidRewardPacketBody {
    // `total` in an entry is the amount after the grant, not one to add: a player with 5 of an
    // item who gets 3 more has 8 there.
    std::vector<RewardItem> received;

    DESCRIBED(RSRaidRewardPacketBody);
};

} // namespace game
