#pragma once

#include "engine/physics/Body.h"
#include "game/puzzle/board/BoardPhysics.h"

namespace game {

/// Notices when a rising block that came fast is stopped.
class LandingSense {
public:
    /// Ask once in each fixed step.
    bool HasLanded(const Body& body) {
        const float speed = body.Velocity().y / kCellSize;
        mTopSpeed = std::max(mTopSpeed, speed);
        return speed <= kStopped && std::exchange(mTopSpeed, 0) >= kFast;
    }

private:
    // In cells a second.
    static constexpr float kFast = 4;
    static constexpr float kStopped = 1;
    float mTopSpeed = 0; ///< Since it last stood.
};

} // namespace game
