#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/boosters/Booster.h"

#include <span>

namespace game {

/// Hits all that lies uncovered within a range of one or more places. The range is a row of the explosion ranges.
class BombBooster final : public Booster {
public:
    /// What it would hit: each piece once, and none of another phase.
    static TileList GetExplosiveArea(const PuzzleBoard& board, std::span<const Vec2> positions, int rangeID);

    /// The targets stay locked until they are hit: `Resolve` must follow.
    void SetResolveData(const PuzzleBoard& board, std::span<const Vec2> positions, int rangeID, int effectIndex);
    void Resolve(PuzzleBoard& board, int explodeCount, Callback callback) const {
        ExplodeTargets(board, Cause::Blast, explodeCount, std::move(callback));
    }
};

} // namespace game
