/*
 * Places its object at the target's position plus an offset, at once when the target is set and
 * again in each late update.
 */
#include "game/town/world/spare/UIWorldTracker.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIWorldTracker) {
    FIELD(mOffset);
}

void UIWorldTracker::SetTarget(Ref<SceneObject> target) {
    mTarget = target;
    Follow();
}

void UIWorldTracker::Follow() {
    if (!mTarget) return;
    const Vec2 place = mTarget->Position() + mOffset;
    // A position is relative to the parent, so it goes through the parent's transform; without a
    // parent it is in world space already.
    Object().SetWorldPosition(mTarget->Parent() ? mTarget->Parent()->ToWorld().Point(place) : place);
}

} // namespace game
