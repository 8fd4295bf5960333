#pragma once

#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/level/Goal.h"

#include <map>
#include <memory>

namespace game {

class PuzzleBoardScroller;

/// Score and goals of one round. The goals themselves belong to the level: call `Reset` and `InitLevel` after each
/// load.
class GameState final : public GoalProgress {
public:
    int score = 0;
    int consecutiveMaxCombo = 0; ///< The explosions of the last turn that scored.
    int currentComplimentCount = 0;

    void SetBoardScroller(PuzzleBoardScroller& scroller);
    /// Resets all but the compliment count.
    void Reset();
    /// Takes the goals of the scroller's level.
    void InitLevel();
    /// Of two goals for one block the first counts; one for an unknown block never does.
    void SetGoals(const Level& level);

    int Score() const override { return score; }
    void GoalCollectCount(int blockIndex, int baseIndex);
    /// With `isBaseID`, of the whole family of that block. 0 for what no goal asks for.
    int GetCollectBlockAmount(int blockID, bool isBaseID) const override;
    int GetCollectBlockAmount(const CollectBlockGoal& goal) const;

    /// The goal that counts such a piece, unless it has already had more than it asked for.
    CollectBlockGoal* TryGoalCollectable(int baseID, int tileID) const;
    CollectBlockGoal* TryGoalCollectable(const Tile& tile) const;
    enum class Which { All, Incomplete };
    std::vector<CollectBlockGoal*> TryGoalCollectBlocks(Which which) const;

    bool IsComplete(const Goal& goal) const { return goal.IsComplete(*this); }
    /// True for a level without goals.
    bool CheckCollectGoalsComplete(const Level& level) const;

private:
    CollectBlockGoal* FindGoal(int collect) const;

    Ref<PuzzleBoardScroller> mScroller;
    std::vector<std::shared_ptr<CollectBlockGoal>> mCollectGoals;
    std::map<int, int> mCollectedByBlock;
    std::map<int, int> mCollectedByBase;
};

/// The points for so many spare moves.
int CalcStageClearBonusScore(int turnCount);

} // namespace game
