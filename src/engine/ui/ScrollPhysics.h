#pragma once

// How scrolling feels, along one axis, in UI units and real seconds. An *overshoot* is how far the content has gone
// past its limit, signed like the movement that took it there.

#include "engine/core/Math.h"

#include <array>

namespace engine {

/// What is seen of a pull past the end: it yields less and less, and never as far as the view is long.
float Resisted(float pull, float viewLength);
/// The other way round.
float PullBehind(float overshoot, float viewLength);

/// One tick of content that has been let go.
struct GlideTick {
    float step = 0;
    float velocity = 0; ///< Afterwards.
    bool rests = false;
};

/// Within its limits it slows down; past them a spring brings it back without swinging.
GlideTick GlideOn(float velocity, float overshoot);

/// The speed of a finger over the last moments of its drag. One that has paused throws nothing.
class DragSpeed {
public:
    void Add(Vec2 step) { mThisTick += step; }
    void EndTick();
    Vec2 AtRelease() const;

private:
    std::array<Vec2, 5> mSteps;
    size_t mTicks = 0;
    Vec2 mThisTick;
};

} // namespace engine
