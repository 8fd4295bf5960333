/*
 * Builds clip areas in world space and narrows one by another, keeping a soft margin for each
 * side.
 */
#include "engine/render/Clip.h"

namespace engine {

Clip Clip::Of(const Rect& area, Vec2 softness, const Transform& toWorld) {
    // The size alone counts, so the shift drops out. A quarter turn makes softness (4, 1) into (1,
    // 4).
    const Vec2 soft = toWorld.Bounds({{}, softness}).Size();
    return {toWorld.Bounds(area), {soft.x, soft.y, soft.x, soft.y}};
}

// On each side the tighter edge wins and brings its softness; on a tie this clip's own stays.
// Areas that don't meet end up with min beyond max: 0 to 10 within 20 to 30 gives 20 to 10.
Clip Clip::Within(const Clip& outer) const {
    Clip both = *this;
    if (outer.area.min.x > area.min.x) {
        both.area.min.x = outer.area.min.x;
        both.softness.x = outer.softness.x;
    }
    if (outer.area.min.y > area.min.y) {
        both.area.min.y = outer.area.min.y;
        both.softness.y = outer.softness.y;
    }
    if (outer.area.max.x < area.max.x) {
        both.area.max.x = outer.area.max.x;
        both.softness.z = outer.softness.z;
    }
    if (outer.area.max.y < area.max.y) {
        both.area.max.y = outer.area.max.y;
        both.softness.w = outer.softness.w;
    }
    return both;
}

} // namespace engine
