#pragma once

#include "engine/core/Result.h"
#include "engine/render/GpuObject.h"
#include "engine/render/Image.h"

namespace engine {

/// Makes a context current that needs no screen. It is made on first use and lasts as long as the program.
Result<> UseOffscreenContext();

/// A picture in the driver that is drawn into.
class Framebuffer {
public:
    enum class Kind { Window, Memory };

    explicit Framebuffer(Kind kind) : mKind(kind) {}

    /// What is drawn from now on goes here. A new size loses the picture.
    Result<> Bind(int width, int height);
    /// Premultiplied. Empty if it was never bound.
    Image Read() const;

private:
    Result<> Allocate();

    Kind mKind;
    GpuObject mFramebuffer;
    GpuObject mPixels;
    int mWidth = 0;
    int mHeight = 0;
};

} // namespace engine
