#pragma once

#include "engine/core/Service.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Framebuffer.h"
#include "engine/render/Image.h"
#include "engine/render/Painter.h"
#include "engine/scene/Layer.h"

#include <functional>
#include <memory>

namespace engine {

class Driver;

/// Draws what all cameras see. Without a window it touches no driver until the first picture is asked for.
class Graphics : public Service<Graphics> {
public:
    enum class Target {
        Window,    ///< The window's context is current.
        Offscreen, ///< It makes a context of its own, without any screen.
    };

    explicit Graphics(Target target);
    ~Graphics();

    static bool HasWindow() { return Exists() && Get().mTarget == Target::Window; }
    /// With a window, textures and shaders are uploaded before they are drawn, so that nothing hitches under a finger.
    static bool UploadsEarly() { return Exists() && Get().mUploadsEarly; }
    /// The same without a window, for who measures what a frame costs. It starts the driver.
    Result<> StartDriverEarly();

    /// Draws the present state at the size of `Screen`. Fails when there is no driver.
    Result<> Draw();
    /// What `Draw` has drawn last; in a window, only until that is shown. Empty if nothing was drawn.
    Image ReadPicture() const;
    /// How many calls of the driver the last `Draw` took.
    int DrawCalls() const { return mDrawCalls; }

    /// Draws a part of the world into a picture of its own, on a transparent ground. The screen stays as it is.
    Result<Image> DrawPicture(const Rect& view, LayerMask layers, int width, int height);

    /// Draws over all cameras, in screen pixels from the lower left corner.
    void SetOverlay(std::function<void(Painter&)> overlay) { mOverlay = std::move(overlay); }

private:
    Result<> StartDriver();
    void Paint(std::span<const DrawOrder::Entry> renderers, const Rect& view, LayerMask layers);

    Target mTarget;
    bool mUploadsEarly;
    DrawOrder mOrder;
    Painter mPainter;
    std::unique_ptr<Driver> mDriver;
    Framebuffer mScreen;
    int mDrawCalls = 0;
    std::function<void(Painter&)> mOverlay;
};

} // namespace engine
