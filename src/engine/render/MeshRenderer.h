#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

class Texture;

/// Draws quads that code has laid out in its object's space.
class MeshRenderer : public Renderer {
    COMPONENT(MeshRenderer, Renderer); // Fields: texture.

public:
    Mesh& GetMesh() { return mMesh; }
    const Asset<Texture>& GetTexture() const { return mTexture; }
    void SetTexture(Asset<Texture> texture) { mTexture = std::move(texture); }

    Rect LocalBounds() const override { return mMesh.Bounds(); }
    void Draw(Painter& painter) override;

private:
    Mesh mMesh;
    Asset<Texture> mTexture;
};

} // namespace engine
