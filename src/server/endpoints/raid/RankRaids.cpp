/*
 * Answers with the season's raid ranking: the best guilds, the best players, and the caller's own
 * rank and points in both. FightRaids runs first, so the scores read afterwards include what it
 * changes. Both lists take the store's scores in the order they come and add to each what the
 * guild or the player's card tells.
 */
#include "game/protocol/ChallengeSeason.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"
#include "server/Raids.h"

namespace server {
namespace {

// Passed to the store as the limit for guilds and for players alike.
constexpr int kShown = 100;

std::vector<GuildRankData> BestGuilds(Call& call, int64_t season) {
    std::vector<GuildRankData> best;
    int rank = 0;
    for (const RaidScore& score : call.store.BestInRaids(season, RaidSide::Guild, kShown)) {
        // Counted before the guild is looked up, so a missing guild leaves a gap: if the second of
        // three is gone, the rows carry the ranks 1 and 3.
        ++rank;
        const std::optional<GuildData> guild = call.store.ReadGuild(score.id);
        if (!guild) continue; // It keeps its rank until the season's prizes are paid.
        best.push_back({.rank = rank,
                        .id = guild->id,
                        .name = guild->name,
                        .memberCnt = guild->memberCnt,
                        .point = score.points,
                        .badge = guild->badge,
                        .joinType = guild->joinType,
                        .language = guild->language});
    }
    return best;
}

std::vector<UserRankData> BestPlayers(Call& call, int64_t season) {
    std::vector<UserRankData> best;
    for (const RaidScore& score : call.store.BestInRaids(season, RaidSide::Player, kShown)) {
        // A player without a card still gets a row, filled with the defaults of PlayerCard. As no
        // score is skipped, the rank can be taken from the list's size: 1 while it is empty.
        const PlayerCard card = call.store.ReadCard(score.id).value_or(PlayerCard());
        best.push_back({.rank = static_cast<int>(best.size()) + 1,
                        .userKey = score.id,
                        .name = card.name,
                        .avatar = card.avatar,
                        .country = card.country,
                        .point = score.points});
    }
    return best;
}

/// Everybody may read them. The guild that has its own row is the caller's, whatever the request names.
Answer<RSRaidRankListPacketBody> RankRaids(Call& call, const RQRaidRankListPacketBody&) {
    FightRaids(call);
    const int64_t season = ChallengeSeasonAt(call.now);
    const int64_t userKey = call.account.userKey;
    // Without a guild, this is the id of a default GuildData, and the rank and points below are
    // asked for with that id.
    const int64_t guildId = OwnGuild(call).value_or(GuildData()).id;
    return RSRaidRankListPacketBody{.deptRank = call.store.RaidRankOf(season, RaidSide::Guild, guildId),
                                    .deptPoint = call.store.RaidPointsOf(season, RaidSide::Guild, guildId),
                                    .top100 = BestGuilds(call, season),
                                    .userRank = call.store.RaidRankOf(season, RaidSide::Player, userKey),
                                    .userPoint = call.store.RaidPointsOf(season, RaidSide::Player, userKey),
                                    .usertop100 = BestPlayers(call, season)};
}

const Endpoint kEndpoint(RankRaids, Access::Player);

} // namespace
} // namespace server
