#pragma once

#include "engine/core/Math.h"

namespace engine {

/// An upright rectangle outside of which nothing shows. Shaders apply it, so moving it rebuilds no vertices.
struct Clip {
    /// Beyond every scene and screen.
    static constexpr float kFar = 1e6f;

    Rect area{{-kFar, -kFar}, {kFar, kFar}};
    /// Left, bottom, right, top: how far inside each edge things begin to fade.
    Vec4 softness;

    /// Takes a rectangle and its softness from an object's space into the world.
    static Clip Of(const Rect& area, Vec2 softness, const Transform& toWorld = {});

    constexpr bool operator==(const Clip&) const = default;
    /// What both let through: on each side the inner edge holds, with its softness.
    Clip Within(const Clip& outer) const;
};

} // namespace engine
