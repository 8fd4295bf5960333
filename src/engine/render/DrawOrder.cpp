/*
 * Keeps the running renderers sorted for drawing and does as little as it can when nothing has
 * changed. A walk through the scene numbers the renderers and links the clip areas, but only after
 * an `Invalidate` or a rearrangement. Keys are then refreshed on the list as the last picture left
 * it, which is often still sorted. Numbering must come before the keys, since these are asked for
 * as numbered.
 */
#include "engine/render/DrawOrder.h"

#include "engine/render/Camera.h"
#include "engine/render/ClipArea.h"
#include "engine/render/DrawGroup.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine {
namespace {

/// Drawing the last picture has pushed the scene out of the caches, and waiting for memory is most of what a resting
/// renderer costs. So this asks for those whose turn is near.
void Prefetch(std::span<const DrawOrder::Entry> entries, size_t current) {
    constexpr size_t kAhead = 8;
    constexpr size_t kCacheLine = 64;
    constexpr size_t kUsualSize = 8 * kCacheLine;
    // At index 0 this asks for the first 512 bytes of renderer 8, line by line. The last eight
    // calls have nothing so far ahead and return.
    if (current + kAhead >= entries.size()) return;
    const auto* renderer = reinterpret_cast<const char*>(entries[current + kAhead].renderer);
    for (size_t offset = 0; offset < kUsualSize; offset += kCacheLine) __builtin_prefetch(renderer + offset);
}

} // namespace

void DrawOrder::Renumber() {
    const World& world = World::Get();
    if (mValid && mRearrangements == world.Rearrangements()) return;
    mValid = true;
    mRearrangements = world.Rearrangements();
    mNewlyCollected = true;
    mCollected.clear();
    for (const SceneObject& root : world.Roots()) Collect(root, nullptr);
}

void DrawOrder::Collect(const SceneObject& object, const ClipArea* clip) {
    if (!object.IsActive()) return;
    // The area takes the clip from above as its outer one and replaces it, for the renderers on
    // this same object as well as for the children.
    if (ClipArea* area = object.Find<ClipArea>(); area && area->IsRunning()) area->mOuter = std::exchange(clip, area);
    for (Component& component : object.Components()) {
        auto* renderer = dynamic_cast<Renderer*>(&component);
        if (!renderer || !renderer->IsRunning()) continue;
        renderer->mSequence = static_cast<uint32_t>(mCollected.size());
        renderer->OnRenumbered();
        mCollected.push_back({0, renderer, clip, object.GetLayer(), renderer->Group()});
    }
    for (const SceneObject& child : object.Children()) Collect(child, clip);
}

std::span<const DrawOrder::Entry> DrawOrder::Renderers() {
    Renumber();
    // `Renumber` can also be called from outside between two pictures, so a flag remembers that
    // `mSorted` is out of date.
    if (std::exchange(mNewlyCollected, false)) mSorted = mCollected;
    UpdateKeys();
    if (!std::ranges::is_sorted(mSorted, {}, &Entry::key)) std::ranges::sort(mSorted, {}, &Entry::key);
    return mSorted;
}

void DrawOrder::UpdateKeys() {
    const DrawGroup* group = nullptr;
    uint64_t revision = 0;
    for (size_t i = 0; i < mSorted.size(); ++i) {
        Entry& entry = mSorted[i];
        // Outside a group, animations and shared materials change keys without telling anyone.
        if (entry.group) {
            if (std::exchange(group, entry.group) != entry.group) revision = entry.group->Revision();
            // A fresh entry holds revision 0, which no group ever answers, so its key is worked
            // out at least once.
            if (std::exchange(entry.keyRevision, revision) == revision) continue;
        }
        Prefetch(mSorted, i);
        entry.key = entry.renderer->KeyAsNumbered();
    }
}

std::span<Camera* const> DrawOrder::Cameras() {
    // Stable, so that cameras of equal depth stay in the order in which they were added.
    if (!std::ranges::is_sorted(mCameras, {}, &Camera::GetDepth))
        std::ranges::stable_sort(mCameras, {}, &Camera::GetDepth);
    return mCameras;
}

} // namespace engine
