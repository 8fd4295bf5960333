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
    mParts.clear();
    Object().ForEachBelow<Renderer>(Inactive::Include,
                                    [this](Renderer& found) { mParts.push_back({found, found.Order()}); });
    if (mParts.empty()) return;
    const auto [lowest, highest] = std::ranges::minmax(mParts, {}, &Part::order);
    mSortingOrdersMax = highest.order - lowest.order;
    for (Part& part : mParts) {
        part.order -= lowest.order;
        part.renderer->SetOrder(part.order);
    }
    mMinSortingOrder = 0;
}

void WorldObject::Clear() {
    mZone = nullptr;
    mParts.clear();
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
    for (const Part& part : mParts) {
        if (part.renderer) part.renderer->SetOrder(baseSortingOrder + part.order);
    }
}

void WorldObject::SetFlip(bool isFlip) {
    if (std::exchange(mIsFlip, isFlip) == isFlip) return;
    const Vec2 scale = Object().Scale();
    Object().SetScale({-scale.x, scale.y});
}

void WorldObject::SetDirection(Direction direction) {
    mDirection = direction;
    SetFlip(direction != mOriginDirection);
}

void WorldObject::SetVisible(bool isVisible) {
    for (const Part& part : mParts) {
        if (part.renderer) part.renderer->SetEnabled(isVisible);
    }
}

} // namespace game
