#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/search/TileCollector.h"

namespace game {

/// Items that lie at a goal post, or in the bottom row of a level that names no posts.
class GoalBlockCollector final : public TileCollector {
public:
    using TileCollector::TileCollector;
    TileList Collect() const override;
};

/// Obstacles that grow back.
class RecoveryBlockCollector final : public TileCollector {
public:
    using TileCollector::TileCollector;
    TileList Collect() const override;
};

/// Finds pieces of the centre layer by the cells that their row gives them, without asking the physics.
/// With a `matchID`, only those of that family. Places and sizes are in the world, and shapes lie around their place.
namespace BoundBlockCollector {

TileList GetRectangleOverlapsRectangleTiles(const PuzzleBoard& board, Vec2 position, Vec2 size, int matchID = 0);
TileList GetCircleOverlapsRectangleTiles(const PuzzleBoard& board, Vec2 position, float radius, int matchID = 0);
/// Each piece counts as a circle as wide as it is.
TileList GetCircleOverlapsCircleTiles(const PuzzleBoard& board, Vec2 position, float radius, int matchID = 0);
/// The pieces within a row of the explosion ranges. Any shape but a box counts as a circle.
TileList Collect(const PuzzleBoard& board, Vec2 position, int explodeRangeID);

} // namespace BoundBlockCollector
} // namespace game
