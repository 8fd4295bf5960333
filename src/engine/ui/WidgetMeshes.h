#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Painter.h"

#include <memory>

namespace engine {

/// The quads of a panel's widgets, one mesh for each texture, in the order in which they were drawn.
/// A widget that comes in the same turn as in the last picture finds its quads still there.
class WidgetMeshes {
public:
    /// Where a widget's quads were put.
    struct Place {
        MeshRange range;
        uint64_t picture = 0;
        Rect bounds;
    };

    void BeginPicture();
    /// Takes the place once more, if it is still what comes next.
    bool Keep(Place& place);
    Place Put(std::span<const Vertex> quads, const Transform& toPanel, const Texture* texture);

    /// Counts the calls of `Put`.
    uint64_t Writes() const { return mWrites; }
    /// Of all its meshes, as the last picture used them.
    std::vector<Vertex> Vertices() const;

private:
    struct Lane {
        const Texture* texture = nullptr;
        Mesh mesh;
        size_t usedQuads = 0;
    };

    Lane& LaneFor(const Texture* texture);

    std::vector<std::unique_ptr<Lane>> mLanes;
    // Numbered across all panels, so that a widget that changes its panel keeps nothing.
    uint64_t mPicture = 0;
    uint64_t mLastPicture = 0;
    uint64_t mWrites = 0;
};

} // namespace engine
