/*
 * Describes the fields of the spawners, which the level reader and writer go through, and gives
 * most kinds a Korean line for the log. The validator holds counts marked `kMeansPieces` between 0
 * and a limit that grows with the board, while unmarked ones such as `maxSpawnCount` get no such
 * check.
 */
#include "game/puzzle/board/level/LevelSpawner.h"

#include "engine/core/Describe.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

DESCRIBE(LevelSpawner) {
    FIELD(groupID);
    FIELD(priority);
    // The validator limits the sum over all spawners as well, so a count that fits alone can still
    // be refused.
    FIELD(availableCount).Means(kMeansPieces);
}

DESCRIBE(DynamicLevelSpawner) {}
DESCRIBE(ColorLevelSpawner) {}

DESCRIBE(AssignmentLevelSpawner) {
    FIELD(showIcon);
    FIELD(blockID);
    FIELD(chargingNumber);
    FIELD(maxSpawnCount);
    FIELD(activityLimitCount);
}

DESCRIBE(ClimbLevelSpawner) {
    FIELD(isStarted);
    FIELD(blockID);
    FIELD(spawnTileCount).Means(kMeansPieces);
    FIELD(spawnTurnCount);
    FIELD(activityLimitCount);
}

DESCRIBE(RandomLevelSpawner) {
    FIELD(mainBlockID);
    FIELD(mainBlockCount).Means(kMeansPieces);
    FIELD(subBlockIDs);
}

DESCRIBE(ProliferationLevelSpawner) {
    FIELD(blockID);
    FIELD(proliferationCount).Means(kMeansPieces);
}

DESCRIBE(TrainRailLevelSpawner) {
    FIELD(itemBlockID);
}

bool AssignmentLevelSpawner::IsGoalCollectBlock() const {
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockID);
    // A `blockID` without a row in the table answers false, and the row is tested before `sub` is
    // read.
    return block && block->sub == BlockSubType::GoalCollect;
}

std::string LevelSpawner::ToString() const {
    // Kinds without a text of their own, such as `DynamicLevelSpawner`, show their class name.
    return std::string(Type().name);
}

std::string ColorLevelSpawner::ToString() const {
    return fmt::format("[{}] 컬러블록 생성기", groupID);
}

std::string AssignmentLevelSpawner::ToString() const {
    return fmt::format("[{}] 지정블록 생성기({})", groupID, blockID);
}

std::string ClimbLevelSpawner::ToString() const {
    return fmt::format("[{}] 클라이밍 블록 생성기({})", groupID, blockID);
}

std::string RandomLevelSpawner::ToString() const {
    return fmt::format("[{}] 랜덤블록 생성기({})", groupID, mainBlockID);
}

std::string ProliferationLevelSpawner::ToString() const {
    return fmt::format("[{}] 증식블록 생성기({})", groupID, blockID);
}

std::string TrainRailLevelSpawner::ToString() const {
    return fmt::format("[{}] 레일블록 생성기({})", groupID, itemBlockID);
}

} // namespace game
