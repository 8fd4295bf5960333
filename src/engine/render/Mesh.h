#pragma once

#include "engine/render/GpuObject.h"
#include "engine/render/Vertex.h"

#include <optional>
#include <vector>

namespace engine {

/// Quads that the driver keeps from frame to frame: while they don't change, drawing them uploads nothing.
/// A triangle is a quad whose last two corners are the same.
class Mesh {
public:
    std::span<const Vertex> Vertices() const { return mVertices; }
    size_t QuadCount() const { return mVertices.size() / kQuadCorners; }
    /// Counts as a change. Ask anew for each one, and don't keep the answer.
    std::vector<Vertex>& Edit();
    Rect Bounds() const;

private:
    friend class Driver;

    std::vector<Vertex> mVertices;
    mutable std::optional<Rect> mBounds;
    mutable bool mUploaded = false;
    mutable GpuObject mBuffer;
    mutable GpuObject mLayout;
};

} // namespace engine
