#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

#include <span>

namespace engine {

/// Shows the world around its object, over the whole screen. Its object's scale doesn't count.
class Camera : public Component {
    COMPONENT(Camera, Component); // Fields: depth, layers, clears, background, zoom.

public:
    /// The running ones, lowest depth first: the order in which they draw.
    static std::span<Camera* const> All();

    LayerMask Layers() const;
    void SetLayers(LayerMask layers);

    /// In world units: the reference screen always fits.
    float HalfHeight() const;
    /// The part of the world that it shows.
    Rect View() const;
    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 WorldToScreen(Vec2 point) const;
};

} // namespace engine
