#pragma once

// Where bosses and wrapped blocks may put or push a piece.

#include "engine/core/Math.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// Whether the cell is a hole, outside the board, or taken by a piece that can't move.
bool IsConcreteTile(const PuzzleBoard& board, Cell cell);
/// Whether a fixed block may be made there, in place of what lies there. What can't be destroyed, such as a balloon,
/// keeps its place.
bool IsConcretableCoord(const PuzzleBoard& board, Cell cell);
/// Whether the piece could stand with its top left cell there.
bool IsAvailableTileCoord(const Tile& tile, Cell cell);
/// The middle of that place's cell, or else of any of the eight around it where the piece could stand, or else the
/// place itself.
Vec2 GetAvailableTileGridPosition(const Tile& tile, Vec2 targetPosition);

} // namespace game
