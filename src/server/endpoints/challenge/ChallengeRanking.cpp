/*
 * Answers two ranking requests, one for the top of the list and one for the stretch around the
 * player. Both take the season from call.now.
 */
#include "game/protocol/ChallengeBodies.h"
#include "game/protocol/ChallengeSeason.h"
#include "server/Endpoint.h"
#include "server/Neighbours.h"
#include "server/Ranking.h"

namespace server {
namespace {

Answer<RSChallengeInfoBody> ShowTop(Call& call, const RQChallengeInfoBody&) {
    constexpr int kShown = 100;
    MailRankingPrizes(call);
    const int64_t season = ChallengeSeasonAt(call.now);
    // Comes before the reads below, so that rank and top100 are both taken from the store after
    // this has done its work.
    RankNeighbours(call, season);
    return RSChallengeInfoBody{.rank = call.store.RankOf(season, call.account.userKey),
                               .season = season,
                               .top100 = call.store.Ranking(season, kShown)};
}

Answer<RSChallengeMyRankPacketBody> ShowAround(Call& call, const RQChallengeMyRankPacketBody&) {
    constexpr int kShownEachWay = 10;
    return RSChallengeMyRankPacketBody{
        call.store.RankingAround(ChallengeSeasonAt(call.now), call.account.userKey, kShownEachWay)};
}

const Endpoint kTop(ShowTop, Access::Player);
const Endpoint kAround(ShowAround, Access::Player);

} // namespace
} // namespace server
