#pragma once

#include "game/puzzle/board/level/LevelRecord.h"

namespace game {

/// What goals ask about a round. `GameState` answers.
class GoalProgress {
public:
    virtual int Score() const = 0;
    virtual int GetCollectBlockAmount(int blockID, bool isBaseID) const = 0;

protected:
    ~GoalProgress() = default;
};

/// A stage is won when all goals of its level are complete.
struct Goal : LevelRecord {
    virtual void Reset() {}
    virtual bool IsComplete(const GoalProgress& state) const = 0;
    /// Describes the goal in the log.
    virtual std::string ToString() const = 0;

    LEVEL_RECORD(Goal);
};

struct ReachScoreGoal : Goal {
    int score = 0;

    bool IsComplete(const GoalProgress& state) const override { return state.Score() >= score; }
    std::string ToString() const override;
    LEVEL_RECORD(ReachScoreGoal, Goal);
};

struct CollectBlockGoal : Goal {
    bool isBase = true; ///< The whole family of the block counts.
    int collect = 0;    ///< A row of the block table.
    int amount = 0;
    int totalCount = 0; ///< For display: the board sums up the amounts of all goals for this block.

    /// The goal is never met before the first block, even with an amount of 0.
    bool IsComplete(const GoalProgress& state) const override;
    std::string ToString() const override;
    LEVEL_RECORD(CollectBlockGoal, Goal);
};

// These four differ only in how the stage shows them.

struct CollectColorBlockGoal : CollectBlockGoal {
    LEVEL_RECORD(CollectColorBlockGoal, CollectBlockGoal);
};

struct CollectSpecialBlockGoal : CollectBlockGoal {
    LEVEL_RECORD(CollectSpecialBlockGoal, CollectBlockGoal);
};

struct CollectRainbowBlockGoal : CollectBlockGoal {
    LEVEL_RECORD(CollectRainbowBlockGoal, CollectBlockGoal);
};

struct CollectObstacleBlockGoal : CollectBlockGoal {
    LEVEL_RECORD(CollectObstacleBlockGoal, CollectBlockGoal);
};

struct DestroyAllProliferationGoal : CollectBlockGoal {
    bool completed = false;          ///< Set by the goal's display, once it has seen `destroyedAllBlocks`.
    bool destroyedAllBlocks = false; ///< Set by the spawner of the spreading blocks.

    void Reset() override { completed = destroyedAllBlocks = false; }
    bool IsComplete(const GoalProgress& state) const override;
    std::string ToString() const override;
    LEVEL_RECORD(DestroyAllProliferationGoal, CollectBlockGoal);
};

} // namespace game
