#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

constexpr float kPi = std::numbers::pi_v<float>;

constexpr float ToRadians(float degrees) {
    return degrees * (kPi / 180);
}
constexpr float ToDegrees(float radians) {
    return radians * (180 / kPi);
}
constexpr float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

/// Not clamped: a fraction beyond 0..1 swings past the ends.
template <class T> constexpr T Lerp(T from, T to, float fraction) {
    return from + (to - from) * fraction;
}

/// Goes at most `step` of the way, and lands exactly on the goal.
constexpr float MoveTowards(float value, float goal, float step) {
    return std::clamp(goal, value - step, value + step);
}

/// x to the right, y upwards.
struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vec2 operator*(Vec2 other) const { return {x * other.x, y * other.y}; }
    constexpr Vec2 operator/(Vec2 other) const { return {x / other.x, y / other.y}; }
    constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    constexpr Vec2& operator*=(float factor) { return *this = *this * factor; }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// Zero stays zero.
    Vec2 Normalized() const { return LengthSquared() > 0 ? *this / Length() : Vec2{}; }
};

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
inline float Distance(Vec2 a, Vec2 b) {
    return (a - b).Length();
}
/// Length 1; 0 degrees points to the right, 90 upwards.
inline Vec2 UnitVector(float degrees) {
    return {std::cos(ToRadians(degrees)), std::sin(ToRadians(degrees))};
}

struct Vec3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr bool operator==(const Vec3&) const = default;
};

struct Vec4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    constexpr bool operator==(const Vec4&) const = default;
};

/// Written "left,bottom,right,top" in content.
struct Rect {
    Vec2 min;
    Vec2 max;

    static constexpr Rect Around(Vec2 center, Vec2 size) { return {center - size / 2, center + size / 2}; }

    constexpr bool operator==(const Rect&) const = default;
    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) / 2; }
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    constexpr bool Overlaps(const Rect& other) const {
        return min.x <= other.max.x && other.min.x <= max.x && min.y <= other.max.y && other.min.y <= max.y;
    }
    /// The smallest rectangle that holds both.
    constexpr Rect With(const Rect& other) const {
        return {{std::min(min.x, other.min.x), std::min(min.y, other.min.y)},
                {std::max(max.x, other.max.x), std::max(max.y, other.max.y)}};
    }
};

/// Takes points from one space into another: where the two axes and the origin end up.
struct Transform {
    Vec2 right{1, 0};
    Vec2 up{0, 1};
    Vec2 origin;

    /// Scales, then turns (degrees, counter-clockwise), then moves.
    static Transform From(Vec2 position, float degrees, Vec2 scale) {
        const Vec2 turn = degrees == 0 ? Vec2{1, 0} : UnitVector(degrees);
        return {turn * scale.x, Vec2{-turn.y, turn.x} * scale.y, position};
    }

    constexpr bool operator==(const Transform&) const = default;
    constexpr Vec2 Vector(Vec2 v) const { return right * v.x + up * v.y; }
    constexpr Vec2 Point(Vec2 p) const { return Vector(p) + origin; }
    /// The upright rectangle around the transformed one.
    Rect Bounds(const Rect& rect) const {
        const Vec2 a = right * rect.Size().x;
        const Vec2 b = up * rect.Size().y;
        return Rect::Around(Point(rect.Center()), {std::abs(a.x) + std::abs(b.x), std::abs(a.y) + std::abs(b.y)});
    }
    /// First `inner`, then this.
    constexpr Transform operator*(const Transform& inner) const {
        return {Vector(inner.right), Vector(inner.up), Point(inner.origin)};
    }
    constexpr float Determinant() const { return right.x * up.y - right.y * up.x; }
    /// What is scaled to nothing has no way back: all points then land on zero.
    constexpr Transform Inverse() const {
        const float determinant = Determinant();
        if (determinant == 0) return {{}, {}, {}};
        Transform inverse{Vec2{up.y, -right.y} / determinant, Vec2{-up.x, right.x} / determinant, {}};
        inverse.origin = -inverse.Vector(origin);
        return inverse;
    }
};

} // namespace engine
