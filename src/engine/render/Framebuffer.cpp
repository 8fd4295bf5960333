/*
 * Directs drawing into the window or into a renderbuffer in memory, and reads the result back.
 * Storage is made in `Bind`, at first use or for a new size.
 */
#include "engine/render/Framebuffer.h"

#include <GLES3/gl3.h>

namespace engine {
Result<> Framebuffer::Bind(int width, int height) {
    const bool resized = width != mWidth || height != mHeight;
    mWidth = width;
    mHeight = height;
    glViewport(0, 0, width, height);
    if (mKind == Kind::Memory && (resized || !mFramebuffer)) return Allocate();
    // A window's framebuffer object stays empty, and its id 0 is OpenGL's name for the default
    // framebuffer.
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer.Id());
    return {};
}

Result<> Framebuffer::Allocate() {
    mFramebuffer = GpuObject(GpuObject::Kind::Framebuffer);
    mPixels = GpuObject(GpuObject::Kind::Renderbuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer.Id());
    glBindRenderbuffer(GL_RENDERBUFFER, mPixels.Id());
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, mWidth, mHeight);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, mPixels.Id());
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) return {};
    // Without a framebuffer the next `Bind` tries again even at the same size, and with both sizes
    // 0 `Read` answers an empty image.
    mFramebuffer = {};
    return Fail("The graphics driver can't draw a picture of {} x {}.", std::exchange(mWidth, 0),
                std::exchange(mHeight, 0));
}

Image Framebuffer::Read() const {
    Image image = Image::Filled(mWidth, mHeight, {});
    if (image.pixels.empty()) return image;
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer.Id());
    glReadPixels(0, 0, mWidth, mHeight, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    // OpenGL gives the bottom row first, so rows trade places: of five, 0 with 4 and 1 with 3,
    // while the middle one stays.
    for (int y = 0; y < mHeight / 2; ++y)
        std::swap_ranges(&image.At(0, y), &image.At(0, y) + mWidth, &image.At(0, mHeight - 1 - y));
    return image;
}

} // namespace engine
