/*
 * Builds spawners from the level's dynamic records, and tells whether an assignment spawner has
 * been paid for its next block.
 */
#include "game/puzzle/board/spare/SpawnerQueries.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

std::vector<std::unique_ptr<TileSpawner>> CreateDynamicTileSpawners(PuzzleBoard& board) {
    std::vector<std::unique_ptr<TileSpawner>> spawners;
    for (const auto& record : board.CurrentLevel().spawners) {
        if (!record->As<DynamicLevelSpawner>()) continue;
        // A record for which no spawner comes back is left out, so the list holds no nulls.
        if (auto spawner = TileSpawner::CreateSpawner(board, *record)) spawners.push_back(std::move(spawner));
    }
    return spawners;
}

bool IsAccumulateEmptyTiles(const TileSpawner& spawner) {
    return spawner.CurrentLevelSpawner().As<AssignmentLevelSpawner>() != nullptr;
}

bool CheckChargingNumer(const TileSpawner& spawner, int emptyTileAccumulCount) {
    const auto* record = spawner.CurrentLevelSpawner().As<AssignmentLevelSpawner>();
    // With a `chargingNumber` of 5 and 2 blocks made, 5 * 3 = 15 cells are needed. The product is
    // taken in 64 bits so that large numbers don't overflow.
    return record && emptyTileAccumulCount >= int64_t{record->chargingNumber} * (spawner.GetSpawnedCount() + 1);
}

} // namespace game
