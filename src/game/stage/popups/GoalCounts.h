#pragma once

#include "game/frame/Game.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace game {

class GoalProgress;
struct BlockData;
struct CollectBlockGoal;
struct Level;

struct GoalCount {
    int blockId = 0;
    int count = 0; ///< 0: all that there are.

    bool operator==(const GoalCount&) const = default;
};

/// What a window lists: each block once, in the order of the level.
using GoalCounts = std::vector<GoalCount>;

/// The sprite that stands for a goal's block. The table may give it with a file's extension.
std::string GoalIconOf(const BlockData& block);

/// Adds the level's goals to those of the levels before it.
void AddGoalsOfLevel(GoalCounts& counts, const Level& level);

// These take the list of `PuzzleBoardScroller::GetPhaseTotalGoalList`, and change nothing in it.

GoalCounts TotalGoals(std::span<CollectBlockGoal* const> goals);
/// What is still missing. `countOnBoard` is asked for the blocks that spread.
GoalCounts RemainingGoals(std::span<CollectBlockGoal* const> goals, const GoalProgress& progress,
                          const std::function<int(int blockId)>& countOnBoard);

} // namespace game
