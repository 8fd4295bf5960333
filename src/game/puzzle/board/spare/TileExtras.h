#pragma once

// More questions about pieces, and a push.

#include "engine/core/Math.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// The pieces under a large piece.
TileList CollectInnerTiles(const Tile& centerTile);
/// Pushes the piece away from the pivot, to `distance` cells from it.
void PushTile(Tile& target, Vec2 pivotPosition, float distance);

namespace NeighborColorCollector {

/// The neighbours with which the table of mixes pairs the special block.
TileList CollectSpecialMatch(const Tile& special);

} // namespace NeighborColorCollector
} // namespace game
