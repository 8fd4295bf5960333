#pragma once

#include <utility>

namespace engine {

/// Owns something in the graphics driver. An empty one never calls the driver.
class GpuObject {
public:
    enum class Kind { Texture, Sampler, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    GpuObject() = default;
    explicit GpuObject(Kind kind);
    ~GpuObject();
    GpuObject(GpuObject&& other) noexcept : mKind(other.mKind), mId(std::exchange(other.mId, 0)) {}
    GpuObject& operator=(GpuObject other) noexcept {
        std::swap(mKind, other.mKind);
        std::swap(mId, other.mId);
        return *this;
    }

    explicit operator bool() const { return mId != 0; }
    unsigned Id() const { return mId; }

private:
    Kind mKind = Kind::Texture;
    unsigned mId = 0;
};

} // namespace engine
