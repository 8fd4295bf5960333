/*
 * Gives the calling thread an OpenGL ES context that has no window or surface. It is made at the
 * first call and used again by later ones.
 */
#include "engine/render/Framebuffer.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

namespace engine {
namespace {

struct Context {
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
};

Context MakeContext() {
    EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (!eglInitialize(display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API)) return {};
    // `eglBindAPI` had to come first, as it decides which kind of context these wishes are for.
    const EGLint wishes[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    return {display, eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wishes)};
}

} // namespace

Result<> UseOffscreenContext() {
    // A failure is kept as well: later calls don't try again.
    static const Context made = MakeContext();
    if (made.context == EGL_NO_CONTEXT)
        return Fail("Nothing can be drawn without a screen: EGL has no driver for that (Debian: libegl-mesa0).");
    // Skips the switch if this thread has the context already.
    if (eglGetCurrentContext() != made.context &&
        !eglMakeCurrent(made.display, EGL_NO_SURFACE, EGL_NO_SURFACE, made.context))
        return Fail("The graphics driver refuses to draw (EGL error {:#x}).", eglGetError());
    return {};
}

} // namespace engine
