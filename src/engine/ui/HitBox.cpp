/*
 * Tells which touchable rectangles lie under a point, and in what order. A box stands in the
 * router's list from its activation to its deactivation. `AllAt` walks that list, filters by
 * layer, then asks each box whether its area and the clip area around its object both hold the
 * point. Where no size is set, the area comes from what the object draws or clips.
 */
#include "engine/ui/HitBox.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TouchRouter.h"

#include <algorithm>

namespace engine {

DESCRIBE(HitBox) {
    type.Field("center", &HitBox::mCenter);
    type.Field("size", &HitBox::mSize);
    type.Field("call", &HitBox::mCall);
}

std::vector<HitBox*> HitBox::AllAt(Vec2 screenPoint, const Camera& camera, LayerMask layers) {
    const Vec2 point = camera.ScreenToWorld(screenPoint);
    std::vector<HitBox*> hits;
    for (HitBox* box : TouchRouter::Get().mBoxes) {
        if (layers.Has(box->Object().GetLayer()) && box->Contains(point)) hits.push_back(box);
    }
    // The greatest key ends up first, and among equal keys the box that stands later in the
    // router's list.
    std::ranges::stable_sort(hits, {}, &HitBox::SortKey);
    std::ranges::reverse(hits);
    return hits;
}

Rect HitBox::Area() const {
    if (mSize == Vec2{}) {
        if (const Renderer* drawn = Object().Find<Renderer>()) return drawn->LocalBounds();
        if (const Panel* panel = Object().Find<Panel>()) return panel->ClipRegion();
    }
    return Rect::Around(mCenter, mSize);
}

void HitBox::SetArea(Rect area) {
    mCenter = area.Center();
    mSize = area.Size();
}

uint64_t HitBox::SortKey() const {
    const Renderer* drawn = Object().FindBelow<Renderer>(Inactive::Skip);
    if (!drawn) drawn = Object().FindAbove<Renderer>(Inactive::Skip);
    return drawn ? drawn->SortKey() : 0;
}

bool HitBox::Contains(Vec2 worldPoint) const {
    const float least = Object().GetLayer() == kUILayer ? kLeastSize / kUIUnitsPerWorldUnit : 0;
    return AreaContains(worldPoint, least) && ClipArea::Around(Object()).area.Contains(worldPoint);
}

bool HitBox::AreaContains(Vec2 worldPoint, float leastWorldSize) const {
    const Transform& toWorld = Object().ToWorld();
    // An object scaled to 0 has no inverse, and would make the next line divide by zero.
    if (toWorld.Determinant() == 0) return false;
    const Rect area = Area();
    // World size becomes local size: at a scale of 2, a least of 1 is 0.5 here.
    const Vec2 least{leastWorldSize / toWorld.right.Length(), leastWorldSize / toWorld.up.Length()};
    return area.With(Rect::Around(area.Center(), least)).Contains(toWorld.Inverse().Point(worldPoint));
}

void HitBox::OnActivated() {
    TouchRouter::Get().mBoxes.push_back(this);
}

void HitBox::OnDeactivated() {
    std::erase(TouchRouter::Get().mBoxes, this);
}

} // namespace engine
