/*
 * Sets how a piece is drawn and animated, and starts and gathers the effects that go with it.
 * SetSprites records the pictures with their base orders, and the sorting, highlight and
 * visibility methods work from those records, so it has to run before them. Attached match and
 * goal effects are remembered until RemoveEffects hands them back to their pools.
 */
#include "game/puzzle/board/tiles/Tile.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/pools/PooledObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"

namespace game {
namespace {

/// Behind the board's back wall.
constexpr int kHiddenOrder = -1000;

} // namespace

void Tile::SetSprites() {
    // The records outlive a trip to the pool. Reading the renderers again would list them twice,
    // with orders that SetSorting has already shifted.
    if (!mPictures.empty()) return;
    const int row = mData->alignSortCheck == 1 ? mCell.y : 0;
    Object().ForEachBelow<Renderer>(Inactive::Include, [&](Renderer& renderer) {
        // Text is left out because SetSorting and SetSortingLayer serve the shield text
        // separately.
        if (!renderer.Object().Find<TileTextRenderer>()) mPictures.push_back({renderer, renderer.Order() + row});
    });
}

SpriteRenderer* Tile::MainSprite() const {
    return Object().FindBelow<SpriteRenderer>(Inactive::Include);
}

void Tile::SetSorting(int addOrder) {
    // The sum starts from the recorded order, not the current one: a picture recorded at 5 goes to
    // 105 for an offset of 100, and stays there if the call is repeated.
    for (const Picture& picture : mPictures) picture.renderer->SetOrder(picture.order + addOrder);
    if (mShieldText) mShieldText->SetSortingOrder(addOrder);
}

void Tile::SetSortingLayer(SortingLayer layer) {
    for (const Picture& picture : mPictures) picture.renderer->SetSortingLayer(layer);
    if (mShieldText) mShieldText->SetSortingLayer(layer);
}

int Tile::GetLayerSortingOrder() const {
    return game::GetLayerSortingOrder(mLayer);
}

SortingLayer Tile::GetSortingLayerID() const {
    return mPictures.empty() ? SortingLayer::Default : mPictures.front().renderer->GetSortingLayer();
}

void Tile::SetHighlight(bool isHighlight) {
    SetSorting(GetLayerSortingOrder() + (isHighlight ? kHighlightLift : 0));
}

void Tile::SetBoosterHighlight(bool isHighlight) {
    // Without this test, ending a highlight would lift a hidden piece from its hidden order back
    // into view.
    if (!HasFlag(TileFlags::Visible)) return;
    SetSorting(GetLayerSortingOrder() + (isHighlight ? kBoosterHighlightLift : 0));
    SetSortingLayer(isHighlight ? SortingLayer::Middle : SortingLayer::Default);
}

void Tile::SetVisible(bool visible) {
    if (visible) AddFlag(TileFlags::Visible);
    else RemoveFlag(TileFlags::Visible);
    // Hiding leaves the renderers enabled and only sorts them far back: a picture recorded at 5 is
    // drawn at -995.
    SetSorting(visible ? GetLayerSortingOrder() : kHiddenOrder);
}

bool Tile::PlayAnimation(BlockAnimType type, BlockAnchor direction) {
    using enum BlockAnimType;
    if (!mAnimator) return false;
    const auto trigger = [this](std::string_view name, std::initializer_list<std::string_view> cancelled = {}) {
        // A pending opposite trigger is cleared first, or it could still fire after the new one.
        for (const std::string_view other : cancelled) mAnimator->ResetTrigger(other);
        mAnimator->SetTrigger(name);
    };
    switch (type) {
    // These types have no trigger here, yet the answer is still true, since it only tells whether
    // there is an animator.
    case Idle:
    case Attack:
    case AttackEnd:
    case Climing:
    case Failed: break;
    case Spawn: trigger("Spawn", {"Kill"}); break;
    case Pressed: trigger("Pressed", {"Unpressed"}); break;
    case Unpressed: trigger("Unpressed", {"Pressed"}); break;
    case Kill: trigger("Kill", {"Nudge", "Spawn", "Reset"}); break;
    case Locked: trigger("ExplodeLocked"); break;
    case Reset: direction = BlockAnchor::Center; [[fallthrough]];
    case Landing:
    case SuggestedMatch:
    case Nudge:
    case Blast:
    case Damage:
    // The direction is set before the trigger, so that it is already in place when the animation
    // starts. Landing sets it and then fires "Landing"; DropFalling goes straight to the default
    // and leaves it as it was.
    case Goal: mAnimator->SetInteger("Direction", static_cast<int>(direction)); [[fallthrough]];
    default: trigger(EnumName(type));
    }
    return true;
}

SceneObject* Tile::PlayEffect(int fxIndex) {
    return fxIndex >= 1 ? Board().PlayTileEffect(fxIndex, {.parent = &Object(), .position = GetPosition()}) : nullptr;
}

void Tile::PlaySpawn(Fx fx) {
    if (fx == Fx::Shown) PlayEffect(mData->genFX);
}

void Tile::ShowExplosionFx() {
    PlayExplosionEffect();
}

SceneObject* Tile::PlayExplosionEffect() {
    if (HasFlag(TileFlags::ExplodePlayEffect)) return nullptr;
    // The mark is set even if the table names no effect, so a second call in the same life gives
    // null either way. Create clears it with the other flags.
    AddFlag(TileFlags::ExplodePlayEffect);
    return PlayEffect(GetExplodeFX(*mData, ExplodeStep::Explosion));
}

void Tile::ShowMatchingFx() {
    Board().PlayTileEffect(mData->matchFX, {.position = GetPosition()});
}

void Tile::ShowDestroyedFx() {
    Board().PlayTileEffect(mData->destroyFX, {.parent = &Object(), .position = GetPosition(), .autoKill = false});
}

void Tile::AttachMatchEffect(SceneObject& effect) {
    AddIfNotContains(mMatchEffects, effect);
}

void Tile::AttachGoalEffect(SceneObject& effect) {
    PuzzlePoolExtension::ReturnOrDestroy(mGoalEffect);
    // Only an effect that already hangs on this piece is remembered; any other stays in the hands
    // of whoever made it.
    mGoalEffect = effect.Parent() == &Object() ? &effect : nullptr;
}

void Tile::RemoveMatchEffects() {
    // The member is emptied before the loop, so nothing that happens while effects are returned
    // can alter the list being walked.
    for (const Ref<SceneObject> effect : std::exchange(mMatchEffects, {})) PuzzlePoolExtension::ReturnOrDestroy(effect);
}

void Tile::RemoveEffects() {
    RemoveMatchEffects();
    if (mGoalEffect && mGoalEffect->Parent() == &Object()) PuzzlePoolExtension::ReturnOrDestroy(mGoalEffect);
}

} // namespace game
