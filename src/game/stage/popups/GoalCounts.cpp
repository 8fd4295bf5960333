/*
 * Turns collect goals into pairs of block and count for display, where a count of 0 stands for
 * every block there is. AddGoalsOfLevel sums over several levels, TotalGoals gives the full
 * demand, and RemainingGoals gives what the progress has not met yet.
 */
#include "game/stage/popups/GoalCounts.h"

#include "game/puzzle/board/level/Level.h"
#include "game/tables/rows/BlockRows.h"

namespace game {
namespace {

bool WantsAllDestroyed(const CollectBlockGoal& goal) {
    return dynamic_cast<const DestroyAllProliferationGoal*>(&goal) != nullptr;
}

} // namespace

std::string GoalIconOf(const BlockData& block) {
    // Without a dot rfind gives npos, and substr then keeps the whole name.
    return block.icon.substr(0, block.icon.rfind('.'));
}

void AddGoalsOfLevel(GoalCounts& counts, const Level& level) {
    for (const auto& each : level.goals) {
        const auto* goal = dynamic_cast<const CollectBlockGoal*>(each.get());
        if (!goal) continue;
        const int amount = WantsAllDestroyed(*goal) ? 0 : goal->amount;
        // A block already listed is summed in place: amounts of 5 and then 3 give one entry of 8,
        // where the first one stood.
        const auto listed = std::ranges::find(counts, goal->collect, &GoalCount::blockId);
        if (listed != counts.end()) listed->count += amount;
        else counts.push_back({goal->collect, amount});
    }
}

GoalCounts TotalGoals(std::span<CollectBlockGoal* const> goals) {
    GoalCounts counts;
    for (const CollectBlockGoal* goal : goals)
        counts.push_back({goal->collect, WantsAllDestroyed(*goal) ? 0 : goal->totalCount});
    return counts;
}

GoalCounts RemainingGoals(std::span<CollectBlockGoal* const> goals, const GoalProgress& progress,
                          const std::function<int(int blockId)>& countOnBoard) {
    GoalCounts counts;
    for (const CollectBlockGoal* goal : goals) {
        if (goal->IsComplete(progress)) continue;
        const int left = WantsAllDestroyed(*goal)
                             ? countOnBoard(goal->collect)
                             : goal->amount - progress.GetCollectBlockAmount(goal->collect, goal->isBase);
        // A count of 0 would read as all, so a goal with nothing left is dropped instead.
        if (left > 0) counts.push_back({goal->collect, left});
    }
    return counts;
}

} // namespace game
