#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

#include <optional>
#include <span>

namespace engine {

class Renderer;

/// Shows the world around its object, over the whole screen. Its object's scale and rotation don't count.
class Camera : public Component {
    COMPONENT(Camera, Component); // Fields: depth, layers, clears, background, zoom.

public:
    /// The running ones, lowest depth first: the order in which they draw.
    static std::span<Camera* const> All();

    int GetDepth() const { return mDepth; }
    void SetDepth(int depth) { mDepth = depth; }
    LayerMask Layers() const { return mLayers; }
    void SetLayers(LayerMask layers) { mLayers = layers; }
    /// What it fills the screen with before it draws. With none it draws over what lower cameras have drawn.
    std::optional<Color> Background() const { return mClears ? std::optional(mBackground) : std::nullopt; }
    void SetBackground(std::optional<Color> color);
    /// At 2 all looks twice as large.
    float Zoom() const { return mZoom; }
    void SetZoom(float zoom) { mZoom = zoom; }

    /// In world units: at zoom 1 the reference screen always fits.
    float HalfHeight() const;
    /// The part of the world that it shows.
    Rect View() const;
    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 WorldToScreen(Vec2 point) const;
    /// Whether it runs, on one of this camera's layers, with its bounds in view.
    bool Sees(const Renderer& renderer) const;

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    float PixelsPerWorldUnit() const;

    int mDepth = 0;
    LayerMask mLayers = LayerMask::All();
    bool mClears = false;
    Color mBackground{0, 0, 0, 1};
    float mZoom = 1;
};

} // namespace engine
