/*
 * Collects one picture's drawing as a list of batches, and lengthens an earlier batch where the
 * order of what is seen allows it. Loose quads are copied into a shared vertex buffer and can join
 * only the last batch. Ranges of meshes may reach further back, past batches that they don't
 * overlap. A recording is a copied stretch of that list, which Replay feeds through the same
 * joining.
 */
#include "engine/render/Painter.h"

#include "engine/render/Mesh.h"

namespace engine {

void Painter::Begin(const Rect& view) {
    mView = view;
    mQuadCount = 0;
    mBatches.clear();
    // Has to come last, since it reads the view and the emptied list.
    SetClip({});
}

void Painter::SetClip(const Clip& clip) {
    mClip = clip;
    mShown = clip.Within({mView});
    // Compared with the last batch rather than the last clip, so that setting a clip and restoring
    // it with nothing drawn between splits no batch. An empty list counts as changed, which keeps
    // Quads from asking for its back.
    mClipChanged = mBatches.empty() || mBatches.back().clip != clip;
}

std::span<Vertex> Painter::Quads(size_t count, const Texture* texture, const Material* material) {
    if (count == 0) return {};
    const auto continues = [&](const Batch& last) {
        return last.texture == texture && last.material == material && !last.range.mesh;
    };
    if (mClipChanged || !continues(mBatches.back())) {
        mBatches.push_back({{nullptr, mQuadCount, 0}, texture, material, mClip});
        mClipChanged = false;
    }
    mBatches.back().range.quadCount += count;

    const size_t first = mQuadCount * kQuadCorners;
    mQuadCount += count;
    // Growing moves the vertices, so a span from an earlier call has to be filled before the next
    // one.
    if (mVertices.size() < mQuadCount * kQuadCorners) mVertices.resize(2 * mQuadCount * kQuadCorners);
    return {&mVertices[first], count * kQuadCorners};
}

void Painter::Quads(std::span<const Vertex> quads, const Transform& toWorld, const Texture* texture,
                    const Material* material) {
    const Transform transform = toWorld; // A copy, which the stores below can't alias.
    const std::span<Vertex> room = Quads(quads.size() / kQuadCorners, texture, material);
    for (size_t i = 0; i < room.size(); ++i)
        room[i] = {transform.Point(quads[i].position), quads[i].uv, quads[i].color};
}

void Painter::Triangles(std::span<const Vertex> vertices, std::span<const uint16_t> indices, const Texture* texture,
                        const Material* material) {
    const std::span<Vertex> room = Quads(indices.size() / 3, texture, material);
    for (size_t i = 0; i < room.size(); ++i) {
        // The third index is used twice: corners 0 to 3 take indices 0, 1, 2, 2, and corners 4 to
        // 7 take 3, 4, 5, 5.
        const uint16_t index = indices[i / kQuadCorners * 3 + std::min<size_t>(i % kQuadCorners, 2)];
        ASSERT(index < vertices.size());
        room[i] = vertices[index];
    }
}

void Painter::Draw(const MeshRange& range, const Transform& toWorld, Color tint, const Texture* texture,
                   const Material* material, const Rect& bounds) {
    ASSERT(range.mesh && range.firstQuad + range.quadCount <= range.mesh->QuadCount());
    if (range.quadCount == 0 || tint.a <= 0) return;
    const Batch next{range, texture, material, mClip, toWorld, tint, bounds, bounds};
    if (Batch* earlier = ContinuedBy(next)) {
        earlier->range.quadCount += range.quadCount;
        Rect& row = earlier->lastRow;
        // Bounds that overlap the last row in height extend it; others close it into the earlier
        // rows and begin a new one.
        const bool sameRow = bounds.min.y <= row.max.y && row.min.y <= bounds.max.y;
        if (!sameRow) earlier->earlierRows = earlier->earlierRows.With(row);
        row = sameRow ? row.With(bounds) : bounds;
    } else {
        mBatches.push_back(next);
        mClipChanged = false;
    }
}

void Painter::BeginRecording() {
    mFirstOpenBatch = mBatches.size();
    mClipChanged = true; // So that loose quads begin a batch of their own.
}

bool Painter::EndRecording(std::vector<Batch>& recording) {
    // Setting the mark back to 0 reopens the older batches, so that the replay below can join
    // them.
    const auto first = mBatches.begin() + static_cast<ptrdiff_t>(std::exchange(mFirstOpenBatch, 0));
    const bool isKept = std::all_of(first, mBatches.end(), [](const Batch& batch) { return batch.range.mesh; });
    if (!isKept) return false;
    recording.assign(first, mBatches.end());
    // Drawn once more as a replay, they may join what came before.
    mBatches.erase(first, mBatches.end());
    Replay(recording);
    return true;
}

void Painter::Replay(std::span<const Batch> recording) {
    for (const Batch& batch : recording) {
        Batch whole = batch;
        // ContinuedBy tests only the last row of what comes next, so here that must cover all of
        // the batch.
        whole.lastRow = batch.lastRow.With(batch.earlierRows);
        if (Batch* earlier = ContinuedBy(whole)) {
            earlier->range.quadCount += batch.range.quadCount;
            earlier->earlierRows = earlier->earlierRows.With(earlier->lastRow).With(batch.earlierRows);
            earlier->lastRow = batch.lastRow;
        } else {
            mBatches.push_back(batch);
        }
    }
    // The last batch may have changed, so whether the clip differs from its clip is worked out
    // again.
    SetClip(mClip);
}

Painter::Batch* Painter::ContinuedBy(const Batch& next) {
    constexpr size_t kMostPassed = 4;
    for (size_t passed = 0; passed <= kMostPassed && passed < mBatches.size() - mFirstOpenBatch; ++passed) {
        Batch& batch = mBatches[mBatches.size() - 1 - passed];
        // Bounds are in the mesh's space, so they compare only under the same transform. Loose
        // quads have no bounds and can't be passed.
        if (!batch.range.mesh || batch.toWorld != next.toWorld) return nullptr;
        if (batch.range.mesh == next.range.mesh) {
            const bool alike = batch.texture == next.texture && batch.material == next.material &&
                               batch.tint == next.tint && batch.clip == next.clip;
            // Only a range that follows on directly can join: quads 0 to 9 take on one that begins
            // at 10.
            return alike && batch.range.firstQuad + batch.range.quadCount == next.range.firstQuad ? &batch : nullptr;
        }
        if (batch.lastRow.Overlaps(next.lastRow) || batch.earlierRows.Overlaps(next.lastRow)) return nullptr;
    }
    return nullptr;
}

} // namespace engine
