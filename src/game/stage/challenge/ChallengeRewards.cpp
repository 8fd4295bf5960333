/*
 * Finds a rank's reward by the row's `index`, not by its place in the list. A rank that no row
 * names gets the last row, so that row must stay last.
 */
#include "game/stage/challenge/ChallengeRewards.h"

#include "game/tables/GameTableManager.h"
#include "game/tables/rows/StageRows.h"

namespace game {

RowRef<ChallengeRankingRward> GetRankingReward(int ranking) {
    const RowList<ChallengeRankingRward>& rewards = GameTableManager::Instance()->GetRankingReardList();
    const auto found = std::ranges::find_if(rewards, [=](const auto& reward) { return reward->index == ranking; });
    if (found != rewards.end()) return *found;
    return rewards.empty() ? RowRef<ChallengeRankingRward>() : rewards.back();
}

} // namespace game
