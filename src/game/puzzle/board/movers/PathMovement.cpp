/*
 * Leads an object through world points with one tween after another; each trip first awaits the
 * one queued before it, and calls back after its last point.
 */
#include "game/puzzle/board/movers/PathMovement.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"

namespace game {

DESCRIBE(PathMovement) {}
DESCRIBE(SliderMovement) {}

void PathMovement::Move(std::vector<Vec2> points, float seconds, std::function<void()> whenArrived) {
    // Three points in 0.6 s get 0.2 s each. Without points the divisor is 1 and the trip has no
    // steps.
    const float stepSeconds = seconds / static_cast<float>(std::max<size_t>(points.size(), 1));
    Queue({std::move(points), stepSeconds, Ease::QuadIn, std::move(whenArrived)});
}

Routine PathMovement::Travel(RoutineHandle before, Trip trip) {
    co_await before;
    for (const Vec2 point : trip.points)
        co_await TweenMove(Object(), point, trip.stepSeconds, Space::World).With(trip.ease);
    if (trip.whenArrived) trip.whenArrived();
}

void SliderMovement::Move(std::span<const SceneObject* const> ring, int last, std::function<void()> whenArrived) {
    constexpr float kStepSeconds = 0.15f;
    std::vector<Vec2> points;
    // In a ring of four with `last` 1 the order is 2, 3, 0, 1. An empty ring never reaches the
    // modulo.
    for (size_t step = 1; step <= ring.size(); ++step)
        points.push_back(ring[(last + step) % ring.size()]->WorldPosition());
    LiftAboveBoard();
    Queue({std::move(points), kStepSeconds, Ease::QuadOut, std::move(whenArrived)});
}

} // namespace game
