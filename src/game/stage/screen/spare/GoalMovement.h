#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/movers/TileMovement.h"

#include <functional>

namespace game {

/// Throws a piece of the board itself up to a goal. The stage sends icons instead: `UIGoalMovement`.
class GoalMovement final : public TileMovement {
    COMPONENT(GoalMovement, TileMovement);

public:
    /// The goal lies above the piece, and is a point within its parent.
    void Move(Vec2 goalPosition, std::function<void()> callback);

private:
    Routine Throw(Vec2 goal, std::function<void()> callback);

    float mGoalScale = 0.47f;
    float mGoalDelay = 0.15f;
    float mTime = 0.8f; ///< Sets the gravity; the flight is somewhat shorter.
};

} // namespace game
