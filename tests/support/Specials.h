#pragma once

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game {

// Rows of the block table.
constexpr int kRow = 201;
constexpr int kColumn = 202;
constexpr int kBomb = 203;
constexpr int kBigBomb = 204;
constexpr int kMissile = 206;
constexpr int kRainbow = 301;

/// Another block takes its place, and nothing is scored.
inline Tile& TurnInto(Tile& tile, int blockID) {
    PuzzleTileGrid& grid = tile.Board().Grid();
    const Vec2 position = tile.GetPosition();
    tile.Destroy(Exit::Quiet, Scoring::Unscored);
    return *grid.CreateTileFromIndex(position, blockID, 0, Fx::Hidden);
}

} // namespace game
