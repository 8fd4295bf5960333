#pragma once

#include "game/puzzle/board/BoardTypes.h"

#include <functional>

namespace game {

/// What a skill or an item does to the board, for one use and in two steps: `SetResolveData` chooses its targets, the
/// caller shows them to the player, and `Resolve` strikes. The board goes on by itself then, so the booster may go.
/// An `effectIndex` is the skill effect that each target shows when it is hit, or 0.
class Booster {
public:
    /// Called when the board has been refilled, and at once if there is no target. It may be empty.
    using Callback = std::function<void()>;

    const TileList& Targets() const { return mTargets; }

protected:
    /// Seconds from `Resolve` to the blow.
    static constexpr float kDelay = 0.1f;

    /// Hits each target so often, but at least once.
    void ExplodeTargets(PuzzleBoard& board, Cause cause, int explodeCount, Callback callback) const;

    TileList mTargets;
};

} // namespace game
