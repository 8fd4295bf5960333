#pragma once

#include "game/puzzle/board/spawn/TileSpawner.h"

namespace game {

/// New spawners for those of the level's records that the phases switch on and off, in the file's order.
std::vector<std::unique_ptr<TileSpawner>> CreateDynamicTileSpawners(PuzzleBoard& board);

// For a rule that makes an assigned block wait until enough cells have been emptied. Our board counts no such cells.

/// Whether the spawner would want emptied cells to be counted.
bool IsAccumulateEmptyTiles(const TileSpawner& spawner);
/// Whether so many emptied cells pay the `chargingNumber` of each block that the spawner has made, and of one more.
bool CheckChargingNumer(const TileSpawner& spawner, int emptyTileAccumulCount);

} // namespace game
