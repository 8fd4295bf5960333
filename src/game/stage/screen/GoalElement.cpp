/*
 * Keeps one goal's progress by the rules. Fill copies the goal and starts from zero, and
 * UpdateGoal reads the state's total afresh each time instead of adding to the old one.
 */
#include "game/stage/screen/GoalElement.h"

#include "game/puzzle/board/state/GameState.h"

namespace game {

void GoalElement::Fill(const CollectBlockGoal& goal) {
    mGoal = goal;
    mIsDestroyAll = dynamic_cast<const DestroyAllProliferationGoal*>(&goal) != nullptr;
    mIsCompleted = false;
    mCollectAmount = goal.totalCount;
    mCurrentAmount = 0;
}

void GoalElement::UpdateGoal(const GameState& state) {
    if (!mGoal) return;
    if (mIsDestroyAll) return UpdateDestroyAll(state);
    if (Remaining() == 0) return;
    mCurrentAmount = std::min(state.GetCollectBlockAmount(*mGoal), mCollectAmount);
    mIsCompleted = Remaining() == 0;
}

void GoalElement::UpdateDestroyAll(const GameState& state) {
    // Remaining is 0 from the first update on, met or not, so only mIsCompleted tells whether this
    // goal is done.
    mCurrentAmount = mCollectAmount;
    for (CollectBlockGoal* each : state.TryGoalCollectBlocks(GameState::Which::All)) {
        auto* goal = dynamic_cast<DestroyAllProliferationGoal*>(each);
        if (!goal || !IsGoalCollect(goal->collect) || !goal->destroyedAllBlocks) continue;
        // Set on the goal that the state hands out, not on the copy in mGoal.
        goal->completed = true;
        mIsCompleted = true;
    }
}

} // namespace game
