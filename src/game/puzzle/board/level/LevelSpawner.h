#pragma once

#include "game/puzzle/board/level/LevelRecord.h"

namespace game {

/// What brings blocks into the cells of one of `Level::spawnerGroups`.
struct LevelSpawner : LevelRecord {
    int groupID = 0;
    int priority = 1;        ///< Within its group.
    int availableCount = 10; ///< The sum over all spawners is the number of colour blocks that the board keeps.

    /// Describes the spawner in the log, in Korean: "[group] kind spawner (block)".
    virtual std::string ToString() const;

    LEVEL_RECORD(LevelSpawner);
};

/// A spawner that works during play.
struct DynamicLevelSpawner : LevelSpawner {
    LEVEL_RECORD(DynamicLevelSpawner, LevelSpawner);
};

struct ColorLevelSpawner : DynamicLevelSpawner {
    std::string ToString() const override;
    LEVEL_RECORD(ColorLevelSpawner, DynamicLevelSpawner);
};

/// Mixes one kind of block into the refill.
struct AssignmentLevelSpawner : DynamicLevelSpawner {
    bool showIcon = true;
    int blockID = 0;
    int chargingNumber = 10;     ///< Only stored: it has no part in when a block comes.
    int maxSpawnCount = 10;      ///< In the whole level.
    int activityLimitCount = 10; ///< On the board at one time.

    bool IsGoalCollectBlock() const;
    std::string ToString() const override;
    LEVEL_RECORD(AssignmentLevelSpawner, DynamicLevelSpawner);
};

struct ClimbLevelSpawner : DynamicLevelSpawner {
    bool isStarted = false; ///< Also spawns when the level begins.
    int blockID = 0;
    int spawnTileCount = 1;
    int spawnTurnCount = 1; ///< Turns between two spawns.
    int activityLimitCount = 1;

    std::string ToString() const override;
    LEVEL_RECORD(ClimbLevelSpawner, DynamicLevelSpawner);
};

/// Fills its cells once, shuffled: so many main blocks, and the other kinds in turn.
struct RandomLevelSpawner : LevelSpawner {
    int mainBlockID = 0;
    int mainBlockCount = 1;
    std::vector<int> subBlockIDs;

    std::string ToString() const override;
    LEVEL_RECORD(RandomLevelSpawner, LevelSpawner);
};

struct ProliferationLevelSpawner : LevelSpawner {
    int blockID = 0;
    int proliferationCount = 1; ///< New blocks each time they spread.

    std::string ToString() const override;
    LEVEL_RECORD(ProliferationLevelSpawner, LevelSpawner);
};

struct TrainRailLevelSpawner : LevelSpawner {
    int itemBlockID = 0;

    std::string ToString() const override;
    LEVEL_RECORD(TrainRailLevelSpawner, LevelSpawner);
};

} // namespace game
