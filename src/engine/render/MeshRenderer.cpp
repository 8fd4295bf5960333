/*
 * Hands the whole mesh to the painter as one range, placed by the object's transform, unless its
 * world bounds lie out of view.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/core/Describe.h"
#include "engine/render/Painter.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(MeshRenderer) {
    type.Field("texture", &MeshRenderer::mTexture);
}

void MeshRenderer::Draw(Painter& painter) {
    if (!painter.Shows(WorldBounds())) return;
    painter.Draw({&mMesh, 0, mMesh.QuadCount()}, Object().ToWorld(), GetColor(), mTexture.get(), GetMaterial());
}

} // namespace engine
