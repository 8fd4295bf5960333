#pragma once

#include "game/puzzle/board/boosters/Booster.h"

#include <span>

namespace game {

/// Hits single pieces, or what covers them. A block that it pops hits its neighbours, as in a match.
class DartBooster final : public Booster {
public:
    /// All of `tiles`, then any pieces of the families `blockIndex`, in any phase, until there are `explodeCount`.
    void SetResolveData(PuzzleBoard& board, const TileList& tiles, std::span<const int> blockIndex, int explodeCount,
                        int effectIndex);
    void Resolve(PuzzleBoard& board, int explodeCount, Callback callback) const {
        ExplodeTargets(board, Cause::Match, explodeCount, std::move(callback));
    }

private:
    TileList FindCandidates(const PuzzleBoard& board, std::span<const int> blockIndex) const;
};

} // namespace game
