/*
 * Keeps position, mirroring and draw order for one thing in a zone. The zone reads GetSortID and
 * the order range, then calls SetSortingOrder to move all renderers as one group.
 */
#include "game/town/world/WorldObject.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/town/world/Zone.h"

namespace game {

DESCRIBE(WorldObject) {
    FIELD(mOriginDirection);
}

void WorldObject::Initialize(Zone& zone) {
    mZone = zone;
    mIsFlip = false;
    mRenderers = RendererGroup(Object().FindAllBelow<Renderer>(Inactive::Include));
    mRenderers.SetOrder(0);
    // Must match the order just given to the renderers, because SetSortingOrder skips the work
    // when the number is the same.
    mMinSortingOrder = 0;
}

void WorldObject::Clear() {
    mZone = nullptr;
}

Zone* WorldObject::GetZone() const {
    return mZone.Get();
}

void WorldObject::SetPosition(Vec2 localPosition) {
    Object().SetPosition(localPosition);
}

int64_t WorldObject::GetSortID() const {
    return std::lround(Object().Position().x);
}

void WorldObject::SetSortingOrder(int baseSortingOrder) {
    if (baseSortingOrder == mMinSortingOrder) return;
    mMinSortingOrder = baseSortingOrder;
    mRenderers.SetOrder(baseSortingOrder);
}

void WorldObject::SetFlip(bool isFlip) {
    // Only a real change goes on. The scale is negated rather than set, so a repeated call would
    // turn the art back.
    if (std::exchange(mIsFlip, isFlip) == isFlip) return;
    const Vec2 scale = Object().Scale();
    Object().SetScale({-scale.x, scale.y});
}

void WorldObject::SetDirection(Direction direction) {
    mDirection = direction;
    SetFlip(direction != mOriginDirection);
}

void WorldObject::SetVisible(bool isVisible) {
    mRenderers.SetVisible(isVisible);
}

} // namespace game
