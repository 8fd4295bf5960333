/*
 * Puts players into the weekly ranking and mails the prizes once a week is over. Both go by the
 * season in the store, with the neighbours ranked among the players.
 */
#include "server/Ranking.h"

#include "game/protocol/ChallengeSeason.h"
#include "server/Greetings.h"
#include "server/Neighbours.h"

namespace server {
namespace {

constexpr int kStarsOfStage = 3;

/// The last row is for all ranks beyond it.
const ChallengeRankingRward* PrizeOf(const Catalogue& catalogue, int rank) {
    const ChallengeRankingRward* prize = FindRow(catalogue.rankingPrizes, rank);
    // Null only if the table is empty: with rows up to 100, rank 5000 gets the prize of the last
    // one.
    return prize || catalogue.rankingPrizes.empty() ? prize : &catalogue.rankingPrizes.back();
}

} // namespace

void RankTrophies(Call& call, const AllTabs& tabs) {
    if (!tabs.challenge || tabs.challenge->season != ChallengeSeasonAt(call.now)) return;
    const int most = call.catalogue.contents.maxChallengeStep * kStarsOfStage;
    // An upload can't rank above what all steps can give: with 30 steps, 500 trophies count as 90.
    const int trophies = std::min(tabs.challenge->trophy, most);
    if (trophies > 0)
        call.store.RankPlayer(tabs.challenge->season, call.account.userKey,
                              {.trophy = trophies, .avatar = tabs.user.avatar, .name = call.account.name}, call.now);
}

void MailRankingPrizes(Call& call) {
    for (const int64_t season : call.store.TakeUnpaidSeasons(call.account.userKey, call.now)) {
        RankNeighbours(call, season); // Nobody may have looked since they last climbed.
        // Asked only after the neighbours have their final trophies, since they can push the
        // player down.
        const int rank = call.store.RankOf(season, call.account.userKey);
        const ChallengeRankingRward* prize = PrizeOf(call.catalogue, rank);
        if (prize)
            MailGift(call, call.catalogue.contents.challengeTitleString, prize->rewardId, prize->rewardCount, rank);
    }
}

} // namespace server
