/*
 * Describes the fields of the level goals and decides from the collected amounts whether a goal is
 * met. The goals hold only their targets; the counts come in with the progress.
 */
#include "game/puzzle/board/level/Goal.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(Goal) {}

DESCRIBE(ReachScoreGoal) {
    FIELD(score);
}

DESCRIBE(CollectBlockGoal) {
    FIELD(isBase);
    FIELD(collect);
    FIELD(amount);
    FIELD(totalCount);
}

DESCRIBE(CollectColorBlockGoal) {}
DESCRIBE(CollectSpecialBlockGoal) {}
DESCRIBE(CollectRainbowBlockGoal) {}
DESCRIBE(CollectObstacleBlockGoal) {}

DESCRIBE(DestroyAllProliferationGoal) {
    FIELD(completed);
    FIELD(destroyedAllBlocks);
}

bool CollectBlockGoal::IsComplete(const GoalProgress& state) const {
    const int collected = state.GetCollectBlockAmount(collect, isBase);
    // An amount of 0 is not met until at least one block has been collected.
    return collected > 0 && collected >= amount;
}

bool DestroyAllProliferationGoal::IsComplete(const GoalProgress& state) const {
    const int collected = state.GetCollectBlockAmount(collect, isBase);
    // Once something is collected, only the count decides: 3 of 5 is not complete, even if
    // destroyedAllBlocks is set. The flag matters only while the count is 0.
    return collected > 0 ? collected >= amount : destroyedAllBlocks;
}

std::string ReachScoreGoal::ToString() const {
    return fmt::format("Reach {} points", score);
}

std::string CollectBlockGoal::ToString() const {
    return fmt::format("Collect {} {}", amount, collect);
}

std::string DestroyAllProliferationGoal::ToString() const {
    return fmt::format("DestroyAllProliferationGoal {}", collect);
}

} // namespace game
