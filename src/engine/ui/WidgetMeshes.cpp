#include "engine/ui/WidgetMeshes.h"

namespace engine {

void WidgetMeshes::BeginPicture() {
    static uint64_t pictures = 0;
    mLastPicture = std::exchange(mPicture, ++pictures);
    std::erase_if(mLanes, [](const std::unique_ptr<Lane>& lane) { return lane->usedQuads == 0; });
    for (const std::unique_ptr<Lane>& lane : mLanes) lane->usedQuads = 0;
}

bool WidgetMeshes::Keep(Place& place) {
    if (place.picture != mLastPicture) return false;
    for (const std::unique_ptr<Lane>& lane : mLanes) {
        if (&lane->mesh != place.range.mesh || lane->usedQuads != place.range.firstQuad) continue;
        lane->usedQuads += place.range.quadCount;
        place.picture = mPicture;
        return true;
    }
    return false;
}

WidgetMeshes::Place WidgetMeshes::Put(std::span<const Vertex> quads, const Transform& toPanel, const Texture* texture) {
    ++mWrites;
    Lane& lane = LaneFor(texture);
    const size_t first = lane.usedQuads * kQuadCorners;
    std::vector<Vertex>& vertices = lane.mesh.Edit();
    vertices.resize(std::max(vertices.size(), first + quads.size()));

    const Vec2 start = toPanel.Point(quads.front().position);
    Place place{{&lane.mesh, lane.usedQuads, quads.size() / kQuadCorners}, mPicture, {start, start}};
    for (size_t i = 0; i < quads.size(); ++i) {
        const Vec2 position = toPanel.Point(quads[i].position);
        vertices[first + i] = {position, quads[i].uv, quads[i].color};
        place.bounds = place.bounds.With({position, position});
    }
    lane.usedQuads += place.range.quadCount;
    return place;
}

std::vector<Vertex> WidgetMeshes::Vertices() const {
    std::vector<Vertex> all;
    for (const std::unique_ptr<Lane>& lane : mLanes) {
        const std::span<const Vertex> used = lane->mesh.Vertices().first(lane->usedQuads * kQuadCorners);
        all.insert(all.end(), used.begin(), used.end());
    }
    return all;
}

WidgetMeshes::Lane& WidgetMeshes::LaneFor(const Texture* texture) {
    for (const std::unique_ptr<Lane>& lane : mLanes) {
        if (lane->texture == texture) return *lane;
    }
    return *mLanes.emplace_back(std::make_unique<Lane>(texture));
}

} // namespace engine
