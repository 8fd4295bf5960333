/*
 * Rounds the steps of a spring to whole units and ends exactly on the target.
 */
#include "game/ui/spare/SpringPanelCustom.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

using namespace engine;

DESCRIBE(SpringPanelCustom) {}

Vec2 SpringPanelCustom::NextPosition() {
    constexpr float kNearSquared = 0.01f;
    const float left = (Target() - Object().Position()).LengthSquared();
    // Rounding can return the same position again; an unchanged distance then sends the panel
    // straight to the target.
    const bool stuck = std::exchange(mPrevSqrMagnitude, left) == left;
    const Vec2 next = Interpolated();
    if (left < kNearSquared || stuck || next == Target()) return Target();
    return {std::nearbyint(next.x), std::nearbyint(next.y)};
}

} // namespace game
