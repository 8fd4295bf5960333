#pragma once

#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/level/Goal.h"

namespace game {

/// Counts how far one goal has got, and shows nothing.
class GoalElement final : public IGoalElement {
public:
    void Fill(const CollectBlockGoal& goal);
    bool IsGoalCollect(int collect) const { return mGoal && mGoal->collect == collect; }
    void UpdateGoal(const GameState& state) override;
    void SetCollectAmount(int count) override { mCollectAmount = count; }

    bool IsCompleted() const { return mIsCompleted; }
    /// Such a goal has no number: it is met when none of the spreading blocks is left.
    bool IsDestroyAll() const { return mIsDestroyAll; }
    int CurrentAmount() const { return mCurrentAmount; }
    int Remaining() const { return mCollectAmount - mCurrentAmount; }

private:
    void UpdateDestroyAll(const GameState& state);

    std::optional<CollectBlockGoal> mGoal; ///< A copy, since the level's own goes with each restart.
    bool mIsDestroyAll = false;
    bool mIsCompleted = false;
    int mCollectAmount = 0;
    int mCurrentAmount = 0; ///< Never above `mCollectAmount`.
};

} // namespace game
