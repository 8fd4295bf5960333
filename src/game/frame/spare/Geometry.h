#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace game {

/// With the rectangle that begins at `corner`, its lower left. Edges that only touch don't overlap.
constexpr bool OverlapsRectangle(const Rect& rect, Vec2 corner, float width, float height) {
    return corner.x + width > rect.min.x && corner.x < rect.max.x && corner.y + height > rect.min.y &&
           corner.y < rect.max.y;
}

/// Touching counts.
inline bool OverlapsCircle(Vec2 center, float radius, Vec2 otherCenter, float otherRadius) {
    return Distance(center, otherCenter) <= radius + otherRadius;
}

/// Touching counts.
inline bool OverlapsRectangleCircle(const Rect& rect, Vec2 center, float radius) {
    const Vec2 nearest{std::clamp(center.x, rect.min.x, rect.max.x), std::clamp(center.y, rect.min.y, rect.max.y)};
    return Distance(nearest, center) <= radius;
}

/// Longer by `size`; zero stays zero.
inline Vec2 AddLength(Vec2 vector, float size) {
    return vector.Normalized() * (vector.Length() + size);
}

/// `direction` has length 1.
constexpr Vec2 ProjectOnLine(Vec2 point, Vec2 linePoint, Vec2 direction) {
    return linePoint + direction * Dot(point - linePoint, direction);
}

/// Degrees, 0 to 180, between two vectors of length 1.
inline float ToAngle(Vec2 from, Vec2 to) {
    return ToDegrees(std::acos(std::clamp(Dot(from, to), -1.0f, 1.0f)));
}

inline Vec2 ToAbs(Vec2 vector) {
    return {std::abs(vector.x), std::abs(vector.y)};
}

namespace Math {

/// Folded into one turn, from 0 to just below 2 pi.
inline float RadianIn2PI(float radians) {
    constexpr float kTurn = 2 * kPi;
    const float rest = radians - kTurn * std::trunc(radians / kTurn);
    return rest < 0 ? rest + kTurn : rest;
}

/// Whether `point` lies strictly between the two lines that cross the segment squarely at its ends.
constexpr bool BetweenPlaneSide(Vec2 start, Vec2 end, Vec2 point) {
    return Dot(point - start, end - start) > 0 && Dot(point - end, start - end) > 0;
}

} // namespace Math
} // namespace game
