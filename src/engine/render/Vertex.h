#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/render/Image.h"

#include <span>

namespace engine {

/// All that is drawn is made of quads, four of these each: lower left, upper left, upper right, lower right.
struct Vertex {
    Vec2 position;
    Vec2 uv;
    Pixel color; ///< Premultiplied: see `Premultiplied`.
};

constexpr size_t kQuadCorners = 4;

inline Pixel Premultiplied(Color color) {
    const float alpha = Clamp01(color.a) * 255;
    const auto channel = [alpha](float value) { return static_cast<uint8_t>(Clamp01(value) * alpha + 0.5f); };
    return {channel(color.r), channel(color.g), channel(color.b), channel(1)};
}

/// Writes the first four vertices. `uv.min` goes to the lower left corner.
inline void FillQuad(std::span<Vertex> quad, const Rect& rect, const Rect& uv, Pixel color,
                     const Transform& transform = {}) {
    const Vec2 corner = transform.Point(rect.min);
    const Vec2 across = transform.right * rect.Size().x;
    const Vec2 upwards = transform.up * rect.Size().y;
    quad[0] = {corner, uv.min, color};
    quad[1] = {corner + upwards, {uv.min.x, uv.max.y}, color};
    quad[2] = {corner + upwards + across, uv.max, color};
    quad[3] = {corner + across, {uv.max.x, uv.min.y}, color};
}

} // namespace engine
