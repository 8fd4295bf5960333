#pragma once

#include "game/frame/Game.h"

#include <functional>
#include <span>
#include <vector>

namespace game {

class GoalProgress;
struct CollectBlockGoal;
struct Level;

struct GoalCount {
    int blockId = 0;
    int count = 0; ///< 0: all that there are.

    bool operator==(const GoalCount&) const = default;
};

/// What a window lists: each block once, in the order of the level.
using GoalCounts = std::vector<GoalCount>;

/// Adds the level's goals to those of the levels before it.
void AddGoalsOfLevel(GoalCounts& counts, const Level& level);

// These take the list of `PuzzleBoardScroller::GetPhaseTotalGoalList`, and change nothing in it.

GoalCounts TotalGoals(std::span<CollectBlockGoal* const> goals);
/// What is still missing. `countOnBoard` is asked for the blocks that spread.
GoalCounts RemainingGoals(std::span<CollectBlockGoal* const> goals, const GoalProgress& progress,
                          const std::function<int(int blockId)>& countOnBoard);

} // namespace game
