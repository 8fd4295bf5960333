#pragma once

// Geometry in three dimensions. Our world is flat, and uses none of it. Here y is up and z is forward.

#include "engine/core/Random.h"
#include "game/frame/spare/Geometry.h"

namespace game {

constexpr Vec3 operator+(Vec3 a, Vec3 b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}

constexpr Vec3 operator-(Vec3 a, Vec3 b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}

constexpr Vec3 operator*(Vec3 vector, float factor) {
    return {vector.x * factor, vector.y * factor, vector.z * factor};
}

constexpr float Dot3(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

constexpr Vec3 Cross3(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline float Length3(Vec3 vector) {
    return std::sqrt(Dot3(vector, vector));
}

/// A vector too short to have a direction gives zero.
inline Vec3 Normalized3(Vec3 vector) {
    const float length = Length3(vector);
    return length > 0.00001f ? vector * (1 / length) : Vec3{};
}

constexpr Vec3 ToXZ(Vec3 vector) {
    return {vector.x, 0, vector.z};
}

constexpr Vec3 ToXY(Vec3 vector) {
    return {vector.x, vector.y, 0};
}

constexpr Vec2 ToXZVec2(Vec3 vector) {
    return {vector.x, vector.z};
}

inline Vec3 NormalizedXZ(Vec3 vector) {
    return Normalized3(ToXZ(vector));
}

/// Moves x and then z by chance, each by up to `range` either way.
inline Vec3 ToRandom(Vec3 point, float range, Random& random = Chance::Get().Rules()) {
    return {random.Range(point.x - range, point.x + range), point.y, random.Range(point.z - range, point.z + range)};
}

struct Quaternion {
    Vec3 imaginary;
    float real = 1;
};

constexpr Vec3 ToRotationVector(const Quaternion& rotation, Vec3 vector) {
    const Vec3 twist = Cross3(rotation.imaginary, vector) * 2;
    return vector + twist * rotation.real + Cross3(rotation.imaginary, twist);
}

/// The points whose dot product with `normal`, of length 1, is minus `distance`.
struct Plane {
    Vec3 normal;
    float distance = 0;
};

struct Ray {
    Vec3 origin;
    Vec3 direction;
};

namespace Math {

/// Degrees from forward towards the right.
inline float HorizontalAngle(Vec3 direction) {
    return ToDegrees(std::atan2(direction.x, direction.z));
}

/// Radians from backward towards the left.
inline float DirToTheta(Vec3 direction) {
    return std::atan2(-direction.x, -direction.z);
}

/// Whether the direction, without its z, lies within an eighth of a turn of `radians`. A very short one always does.
inline bool SightAngle(Vec3 direction, float radians) {
    return Length3(direction) <= 0.1f || RadianIn2PI(DirToTheta(ToXY(direction)) - radians + kPi / 4) <= kPi / 2;
}

/// Degrees, from -180 to 180, by which `from` must turn about the axis to point as `to` does.
inline float AngleAroundAxis(Vec3 from, Vec3 to, Vec3 axis) {
    const Vec3 unit = Normalized3(axis);
    const Vec3 flatFrom = from - unit * Dot3(from, unit);
    const Vec3 flatTo = to - unit * Dot3(to, unit);
    const Vec3 across = Cross3(flatFrom, flatTo);
    const float degrees = ToDegrees(std::atan2(Length3(across), Dot3(flatFrom, flatTo)));
    return Dot3(axis, across) < 0 ? -degrees : degrees;
}

/// The rotation that turns forward from `eye` towards `look`, without rolling.
inline Quaternion LookRotation(Vec3 look, Vec3 eye) {
    const Vec3 direction = look - eye;
    const float halfYaw = std::atan2(direction.x, direction.z) / 2;
    const float halfPitch = std::atan2(-direction.y, std::hypot(direction.x, direction.z)) / 2;
    return {{std::cos(halfYaw) * std::sin(halfPitch), std::sin(halfYaw) * std::cos(halfPitch),
             -std::sin(halfYaw) * std::sin(halfPitch)},
            std::cos(halfYaw) * std::cos(halfPitch)};
}

/// The point may lie behind the ray's origin. A ray along the plane gives its origin.
inline Vec3 PlaneRayIntersection(const Plane& plane, const Ray& ray) {
    const float approach = Dot3(plane.normal, ray.direction);
    if (std::abs(approach) < 1e-6f) return ray.origin;
    return ray.origin + ray.direction * (-(Dot3(plane.normal, ray.origin) + plane.distance) / approach);
}

} // namespace Math

} // namespace game
