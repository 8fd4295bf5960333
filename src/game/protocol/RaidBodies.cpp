/*
 * Lists the fields of the raid messages: the bosses and attack logs first, then each request
 * followed by its answer. The records nested in the lists, such as `RaidBossData`, are described
 * on their own, and the answers just name the vectors that hold them.
 */
#include "game/protocol/RaidBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RaidBossData) {
    FIELD(bossKey);
    FIELD(season);
    FIELD(bossId);
    FIELD(lv);
    FIELD(remainHp);
    FIELD(damageSum);
    FIELD(expire);
    FIELD(summoner);
    FIELD(mapid);
    FIELD(result);
    FIELD(rewarded);
    FIELD(part);
    FIELD(maxHp);
}

DESCRIBE(RaidBossLogData) {
    FIELD(userKey);
    FIELD(userName);
    FIELD(charId);
    FIELD(charlv);
    FIELD(damage);
    FIELD(battlecnt);
}

// No fields: the request says all it has to say by its name and endpoint.
DESCRIBE(RQRaidListPacketBody) {}

DESCRIBE(RSRaidListPacketBody) {
    FIELD(bossId);
    FIELD(end);
    FIELD(raidbosss);
    FIELD(lastrank);
}

DESCRIBE(RQRaidBossLogPacketBody) {
    FIELD(bossKey);
}

DESCRIBE(RSRaidBossLogPacketBody) {
    FIELD(raidBossLogs);
}

DESCRIBE(RQRaidRankListPacketBody) {
    FIELD(id);
}

DESCRIBE(RSRaidRankListPacketBody) {
    FIELD(deptRank);
    FIELD(deptPoint);
    FIELD(top100);
    FIELD(userRank);
    FIELD(userPoint);
    FIELD(usertop100);
}

DESCRIBE(RQRaidRewardPacketBody) {
    FIELD(bossKey);
    FIELD(bosslv);
    FIELD(season);
}

DESCRIBE(RSRaidRewardPacketBody) {
    FIELD(received);
}

} // namespace game
