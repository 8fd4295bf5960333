/*
 * Packs what sorts a renderer into one 64-bit key, so that comparing two integers settles which is
 * drawn over the other. The key ends in the renderer's place in the scene, so `SortKey` has
 * `DrawOrder` renumber first, and activation and deactivation invalidate that numbering.
 */
#include "engine/render/Renderer.h"

#include "engine/core/Describe.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr int kOrderBits = 24;
constexpr int kQueueBits = 13;
constexpr int kSequenceBits = 24;

/// Appends a number to a key, clamped to so many bits.
constexpr uint64_t Append(uint64_t key, int64_t number, int bits) {
    return key << bits | static_cast<uint64_t>(std::clamp<int64_t>(number, 0, (int64_t{1} << bits) - 1));
}

} // namespace

SortingLayer SortingLayerNamed(std::string_view name) {
    return ParseEnum<SortingLayer>(name).value_or(SortingLayer::Default);
}

DESCRIBE(Renderer) {
    type.Field("sortingLayer", &Renderer::mSorting);
    type.Field("order", &Renderer::mOrder);
    type.Field("color", &Renderer::mColor);
    type.Field("material", &Renderer::mMaterial);
}

uint64_t Renderer::SortKey() const {
    DrawOrder::Get().Renumber();
    return KeyAsNumbered();
}

DrawRank Renderer::Rank() const {
    return {mSorting.layer, mOrder, mMaterial ? mMaterial->Queue() : Material::kUsualQueue};
}

uint64_t Renderer::KeyAsNumbered() const {
    const DrawRank rank = Rank();
    auto key = static_cast<uint64_t>(rank.layer);
    // Half the range is added so that negative orders sort below positive ones: -5 becomes
    // 8388603. The sum is done in 64 bits, so an extreme order is clamped rather than overflowing.
    // The three fields below the layer take 61 bits, which leaves it the top 3.
    key = Append(key, int64_t{rank.order} + (1 << (kOrderBits - 1)), kOrderBits);
    key = Append(key, rank.queue, kQueueBits);
    return Append(key, mSequence, kSequenceBits);
}

Material& Renderer::OwnMaterial() {
    // A clone of the object may have come to share it.
    const bool alone = mMaterial.use_count() == 1;
    // The owners were counted before `lock`, which adds one; counted afterwards, a material would
    // never seem alone and each call would copy again.
    if (const std::shared_ptr<Material> own = mOwnMaterial.lock(); alone && own == mMaterial) return *own;
    const auto copy = std::make_shared<Material>(mMaterial ? *mMaterial : Material());
    mOwnMaterial = copy;
    SetMaterial(copy);
    return *copy;
}

Rect Renderer::WorldBounds() const {
    return Object().ToWorld().Bounds(LocalBounds());
}

void Renderer::OnActivated() {
    DrawOrder::Get().Invalidate();
}

void Renderer::OnDeactivated() {
    DrawOrder::Get().Invalidate();
}

} // namespace engine
