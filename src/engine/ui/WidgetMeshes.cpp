/*
 * Stores the quads of a picture in one lane per texture and lets unchanged quads stay where they
 * lie. Each picture starts with `BeginPicture`, which sets all lanes back to 0 used quads; then
 * each caller first tries `Keep` and falls back on `Put`. Both move a lane's `usedQuads` forward,
 * so a place fits again only when the same quads came before it in its lane.
 */
#include "engine/ui/WidgetMeshes.h"

namespace engine {

void WidgetMeshes::BeginPicture() {
    const size_t dropped =
        std::erase_if(mLanes, [](const std::unique_ptr<Lane>& lane) { return lane->usedQuads == 0; });
    const bool wrote = std::exchange(mWritesBeforePicture, mWrites) != mWrites;
    // A write may have covered older places, and a dropped lane's mesh address may be given to a
    // new one. So only places taken in the picture just ended still count. After a picture without
    // either, older places stay good as well.
    if (wrote || dropped > 0) mIntactSince = mPicture;
    ++mPicture;
    for (const std::unique_ptr<Lane>& lane : mLanes) lane->usedQuads = 0;
}

bool WidgetMeshes::Keep(Place& place) {
    Lane* lane = place.picture >= mIntactSince ? LaneAt(place.range) : nullptr;
    if (!lane) return false;
    lane->usedQuads += place.range.quadCount;
    place.picture = mPicture;
    return true;
}

void WidgetMeshes::BeginStretch(Stretch& stretch) const {
    stretch.ranges.clear();
    for (const std::unique_ptr<Lane>& lane : mLanes) stretch.ranges.push_back({&lane->mesh, lane->usedQuads});
}

void WidgetMeshes::EndStretch(Stretch& stretch) const {
    // Within a picture lanes are only added, at the end.
    stretch.ranges.resize(mLanes.size());
    for (size_t i = 0; i < mLanes.size(); ++i) {
        const size_t first = stretch.ranges[i].firstQuad;
        stretch.ranges[i] = {&mLanes[i]->mesh, first, mLanes[i]->usedQuads - first};
    }
    std::erase_if(stretch.ranges, [](const MeshRange& range) { return range.quadCount == 0; });
    stretch.picture = mPicture;
}

bool WidgetMeshes::Keep(Stretch& stretch) {
    const auto comesNext = [this](const MeshRange& range) { return LaneAt(range) != nullptr; };
    // All ranges are checked before any lane moves, so a refusal leaves the lanes ready for single
    // `Keep` and `Put` calls.
    if (stretch.picture < mIntactSince || !std::ranges::all_of(stretch.ranges, comesNext)) return false;
    for (const MeshRange& range : stretch.ranges) LaneAt(range)->usedQuads += range.quadCount;
    stretch.picture = mPicture;
    return true;
}

WidgetMeshes::Place WidgetMeshes::Put(std::span<const Vertex> quads, const Transform& toPanel, const Texture* texture) {
    // Needs at least one quad, since the bounds start from the first corner.
    ++mWrites;
    Lane& lane = LaneFor(texture);
    const size_t first = lane.usedQuads * kQuadCorners;
    std::vector<Vertex>& vertices = lane.mesh.Edit();
    // Only grows: what lies beyond the new quads may still be kept later in this picture.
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
    // Lanes are held by pointer, so the mesh addresses in ranges outlast the growth of the vector.
    return *mLanes.emplace_back(std::make_unique<Lane>(texture));
}

WidgetMeshes::Lane* WidgetMeshes::LaneAt(const MeshRange& range) const {
    for (const std::unique_ptr<Lane>& lane : mLanes) {
        if (&lane->mesh == range.mesh && lane->usedQuads == range.firstQuad) return lane.get();
    }
    return nullptr;
}

} // namespace engine
