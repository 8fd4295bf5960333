#pragma once

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "game/puzzle/board/movers/TileMovement.h"

#include <functional>
#include <span>

namespace game {

/// From point to point of the world. A further move sets off when the one before it has arrived.
class PathMovement : public TileMovement {
    COMPONENT(PathMovement, TileMovement);

public:
    /// Each step takes the same share of the time, and gathers speed anew.
    void Move(std::vector<Vec2> points, float seconds, std::function<void()> whenArrived);

protected:
    struct Trip {
        std::vector<Vec2> points;
        float stepSeconds = 0;
        Ease ease = Ease::QuadIn;
        std::function<void()> whenArrived;
    };

    void Queue(Trip trip) { mLastTrip = StartRoutine(Travel(mLastTrip, std::move(trip))); }

private:
    Routine Travel(RoutineHandle before, Trip trip);

    RoutineHandle mLastTrip;
};

/// Once round a ring of objects.
class SliderMovement final : public PathMovement {
    COMPONENT(SliderMovement, PathMovement);

public:
    /// Through the places where they are now, from the one after number `last` to that one.
    void Move(std::span<const SceneObject* const> ring, int last, std::function<void()> whenArrived);
};

} // namespace game
