#pragma once

#include "engine/render/Painter.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine {

/// Hands what a `Painter` has gathered to OpenGL: the common subset of ES 3.0 and GL 3.3.
/// A context is current for all its life.
class Driver {
public:
    Driver();

    /// Sets all the state that it relies on, for a picture of this size in the bound framebuffer.
    void Begin(int width, int height);
    /// Premultiplied.
    void Clear(Color color);
    /// Draws so that the painter's view fills the picture. Answers how many calls that took.
    int Submit(const Painter& painter);

private:
    void UploadQuads(std::span<const Vertex> vertices, const GpuObject& buffer, unsigned usage);
    void BindMesh(const Mesh& mesh);
    void MakeLayout(GpuObject& layout, GpuObject& buffer) const;
    void GrowIndices(size_t quadCount);
    const ShaderProgram* UseMaterial(const Material* material, const Rect& view);
    void SetProperties(const Material& material, const ShaderProgram& program) const;
    void SetPlace(const ShaderProgram& program, const Painter::Batch& batch, const Rect& view) const;
    void SetClip(const ShaderProgram& program, const Clip& clip, const Rect& view) const;
    void BindTexture(const Texture* texture) const;

    Vec2 mSize;
    Shader mPlain;
    Asset<Texture> mWhite;
    Asset<Texture> mNothing;
    GpuObject mClamping;
    GpuObject mRepeating;
    /// 0 1 2, 0 2 3, 4 5 6... for all buffers.
    GpuObject mIndices{GpuObject::Kind::Buffer};
    size_t mIndexedQuads = 0;
    GpuObject mStream;
    GpuObject mStreamLayout;
};

} // namespace engine
