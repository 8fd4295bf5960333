#pragma once

#include "engine/scene/SceneObject.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game {

// Rows of the block table.
constexpr int kRow = 201;
constexpr int kColumn = 202;
constexpr int kBomb = 203;
constexpr int kBigBomb = 204;
constexpr int kMissile = 206;
constexpr int kRainbow = 301;

/// Ten missiles, five rainbows, and bombs in all other cells but the top row, which gives those two something to hit.
constexpr std::string_view kWorstChain = R"(colors: red blue green yellow
                                            goals: 9999 red
                                            .........
                                            *^**@**^*
                                            *********
                                            ^**^*^**^
                                            **@***@**
                                            *********
                                            ^**^*^**^
                                            **@***@**
                                            *********)";

/// Another block takes its place, and nothing is scored.
inline Tile& TurnInto(Tile& tile, int blockID) {
    PuzzleTileGrid& grid = tile.Board().Grid();
    const Vec2 position = tile.GetPosition();
    tile.Destroy(Exit::Quiet, Scoring::Unscored);
    return *grid.CreateTileFromIndex(position, blockID, 0, Fx::Hidden);
}

/// The effects that play on the board, the dark overlay among them.
inline int EffectsInUse(const PuzzleBoard& board) {
    return static_cast<int>(board.Grid().GetFXPools().Object().FindAllBelow<PooledObject>(Inactive::Skip).size());
}

} // namespace game
