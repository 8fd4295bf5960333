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

    /// Where the quads of several widgets in a row were put: a range in each mesh that they use.
    struct Stretch {
        std::vector<MeshRange> ranges;
        uint64_t picture = 0;
    };

    void BeginPicture();
    /// Takes the place once more, if it is still what comes next.
    bool Keep(Place& place);
    Place Put(std::span<const Vertex> quads, const Transform& toPanel, const Texture* texture);

    /// The stretch becomes all that is kept or put between these two calls.
    void BeginStretch(Stretch& stretch) const;
    void EndStretch(Stretch& stretch) const;
    /// Takes the whole stretch once more, if it is still what comes next.
    bool Keep(Stretch& stretch);

    /// Counts the calls of `Put`.
    uint64_t Writes() const { return mWrites; }
    /// The vertices of all its meshes, as the last picture used them.
    std::vector<Vertex> Vertices() const;

private:
    struct Lane {
        const Texture* texture = nullptr;
        Mesh mesh;
        size_t usedQuads = 0;
    };

    Lane& LaneFor(const Texture* texture);
    /// Null unless the range is what comes next in one of the lanes.
    Lane* LaneAt(const MeshRange& range) const;

    std::vector<std::unique_ptr<Lane>> mLanes;
    uint64_t mPicture = 0;
    /// What was kept or put in this picture or a later one has not been overwritten.
    uint64_t mIntactSince = 0;
    uint64_t mWrites = 0;
    uint64_t mWritesBeforePicture = 0;
};

} // namespace engine
