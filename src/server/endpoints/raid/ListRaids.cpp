#include "game/protocol/ChallengeSeason.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"
#include "server/Raids.h"

namespace server {
namespace {

/// Who is in no guild still sees the season's boss. Last season's rank is told once.
Answer<RSRaidListPacketBody> ListRaids(Call& call, const RQRaidListPacketBody&) {
    MailRaidPrizes(call);
    FightRaids(call);
    const int64_t season = ChallengeSeasonAt(call.now);
    const RaidBossTable* boss = SeasonBoss(call.catalogue, season);
    RSRaidListPacketBody answer{.bossId = boss ? boss->index : 0, .end = season};
    if (const std::optional<GuildData> guild = OwnGuild(call)) answer.raidbosss = RaidBossesOf(call, *guild);
    if (const auto last = call.store.TakeUntoldRaid(call.account.userKey, season - kWeekTime))
        answer.lastrank = call.store.RaidRankOf(last->season, RaidSide::Guild, last->guildId);
    return answer;
}

const Endpoint kEndpoint(ListRaids, Access::Player);

} // namespace
} // namespace server
