/*
 * Lists who has hit a raid boss, with one row for each record of hits whose player still has a
 * card. A boss that FindRaidBoss doesn't find for the caller is refused before the hits are read.
 */
#include "server/Endpoint.h"
#include "server/Raids.h"

namespace server {
namespace {

constexpr int kDamageOfBattle = 100;

Answer<RSRaidBossLogPacketBody> ShowRaidLog(Call& call, const RQRaidBossLogPacketBody& request) {
    if (!FindRaidBoss(call, request.bossKey)) return ResponseError::GUILD_NOT_MEMBER;
    RSRaidBossLogPacketBody answer;
    for (const RaidHits& hits : call.store.ReadRaidHits(request.bossKey, request.bossKey)) {
        const std::optional<PlayerCard> card = call.store.ReadCard(hits.userKey);
        if (!card) continue; // Who has left the game isn't shown, but the boss stays hit.
        // The number of battles is worked out from the damage by whole division: 99 gives 1, 100
        // gives 2 and 250 gives 3.
        answer.raidBossLogs.push_back({.userKey = hits.userKey,
                                       .userName = card->name,
                                       .charId = card->avatar,
                                       .charlv = 1,
                                       .damage = hits.damage,
                                       .battlecnt = 1 + hits.damage / kDamageOfBattle});
    }
    return answer;
}

const Endpoint kEndpoint(ShowRaidLog, Access::Player);

} // namespace
} // namespace server
