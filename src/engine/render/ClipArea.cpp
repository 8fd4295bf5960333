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

Clip ClipArea::InWorld() const {
    const Clip own = Clip::Of(Rect::Around(mCenter, mSize), mSoftness, Object().ToWorld());
    return mOuter ? own.Within(mOuter->InWorld()) : own;
}

} // namespace engine
