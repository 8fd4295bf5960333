/*
 * Keeps a mesh's cached bounds and upload flag in step with its vertices: Edit drops both, and
 * Bounds computes afresh when next asked.
 */
#include "engine/render/Mesh.h"

namespace engine {

std::vector<Vertex>& Mesh::Edit() {
    mBounds.reset();
    mUploaded = false;
    return mVertices;
}

Rect Mesh::Bounds() const {
    if (mVertices.empty()) return {};
    if (!mBounds) {
        // Starts from a real vertex, or the origin would count as covered.
        Rect bounds{mVertices[0].position, mVertices[0].position};
        for (const Vertex& vertex : mVertices) bounds = bounds.With({vertex.position, vertex.position});
        mBounds = bounds;
    }
    return *mBounds;
}

} // namespace engine
