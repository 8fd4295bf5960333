#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

struct BlockExplodeRangeData;
enum class BlockColor;

/// What an explosion range covers around its middle, in cells.
struct RangeShape {
    std::vector<Vec2> boxes; ///< Their sizes.
    float radius = 0;
};

/// Boxes are half a cell smaller than their numbers, so that they don't graze the next row. A number of 0 or less
/// spans the level, whose size is given.
RangeShape ShapeOf(const BlockExplodeRangeData& range, Cell levelSize);

/// Finds pieces by where their colliders are, oldest first; never one that is encased, locked or merging.
/// With a `matchID`, only those of that family. Places and sizes are in the world.
namespace OverlapBlockCollector {

/// The pieces over and under one cell.
constexpr int kSameCellRange = 5000;

TileList GetOverlapCircleTiles(Vec2 position, float radius, int matchID = 0);
TileList GetOverlapBoxTiles(Vec2 position, Vec2 size, int matchID = 0);
/// The pieces within a row of the table of explosion ranges.
TileList Collect(const PuzzleBoard& board, Vec2 position, int explodeRangeID);
/// The pieces of the current phase that a pop of this colour sets off by covering them.
TileList GetOverlapExplodeTiles(const PuzzleBoard& board, BlockColor color, Vec2 position, int range = kSameCellRange);

} // namespace OverlapBlockCollector

/// The pieces beside one piece, itself among them. None beside a piece that can't match.
namespace NeighborColorCollector {

TileList Collect(const Tile& tile);

} // namespace NeighborColorCollector

} // namespace game
