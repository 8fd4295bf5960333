/*
 * Works out the rectangle that nested clip areas leave visible, either by a climb through an
 * object's parents or along the chain of outer areas that `DrawOrder` links for drawing.
 */
#include "engine/render/ClipArea.h"

#include "engine/core/Describe.h"
#include "engine/render/DrawOrder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(ClipArea) {
    type.Field("size", &ClipArea::mSize);
    type.Field("center", &ClipArea::mCenter);
    type.Field("softness", &ClipArea::mSoftness);
}

void ClipArea::SetArea(const Rect& area) {
    mSize = area.Size();
    mCenter = area.Center();
}

void ClipArea::OnActivated() {
    DrawOrder::Get().Invalidate();
}

void ClipArea::OnDeactivated() {
    DrawOrder::Get().Invalidate();
}

Clip ClipArea::Around(const SceneObject& object) {
    // The recursion narrows from the root down; an object without a running area passes its
    // parents' clip on unchanged.
    const Clip outer = object.Parent() ? Around(*object.Parent()) : Clip();
    const ClipArea* area = object.Find<ClipArea>();
    return area && area->IsRunning() ? area->OwnClip().Within(outer) : outer;
}

Clip ClipArea::OwnClip() const {
    return Clip::Of(Area(), mSoftness, Object().ToWorld());
}

Clip ClipArea::InWorld() const {
    return mOuter ? OwnClip().Within(mOuter->InWorld()) : OwnClip();
}

} // namespace engine
