/*
 * Pairs the creation of each kind of driver object with its deletion, so that the name lives as
 * long as its owner. Both calls need the context to be current.
 */
#include "engine/render/GpuObject.h"

#include <GLES3/gl3.h>

namespace engine {

GpuObject::GpuObject(Kind kind) : mKind(kind) {
    switch (kind) {
    case Kind::Texture: glGenTextures(1, &mId); break;
    case Kind::Sampler: glGenSamplers(1, &mId); break;
    case Kind::Buffer: glGenBuffers(1, &mId); break;
    case Kind::VertexArray: glGenVertexArrays(1, &mId); break;
    case Kind::Framebuffer: glGenFramebuffers(1, &mId); break;
    case Kind::Renderbuffer: glGenRenderbuffers(1, &mId); break;
    case Kind::Program: mId = glCreateProgram(); break;
    }
}

GpuObject::~GpuObject() {
    // Empty from the start or after a move, which leaves 0 behind. So a name is deleted once, by
    // its last owner.
    if (mId == 0) return;
    switch (mKind) {
    case Kind::Texture: glDeleteTextures(1, &mId); break;
    case Kind::Sampler: glDeleteSamplers(1, &mId); break;
    case Kind::Buffer: glDeleteBuffers(1, &mId); break;
    case Kind::VertexArray: glDeleteVertexArrays(1, &mId); break;
    case Kind::Framebuffer: glDeleteFramebuffers(1, &mId); break;
    case Kind::Renderbuffer: glDeleteRenderbuffers(1, &mId); break;
    case Kind::Program: glDeleteProgram(mId); break;
    }
}

} // namespace engine
