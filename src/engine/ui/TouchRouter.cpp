#include "engine/ui/TouchRouter.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/HitBox.h"

#include <algorithm>

namespace engine {
namespace {

template <class Parameter, class Value>
void Tell(Ref<HitBox> box, void (TouchListener::*hook)(Parameter), const Value& value) {
    if (!box) return;
    for (Component& component : box->Object().Components()) {
        auto* listener = dynamic_cast<TouchListener*>(&component);
        if (listener && component.IsRunning()) (listener->*hook)(value);
    }
}

} // namespace

const Camera* TouchRouter::FindCamera() {
    const std::span cameras = Camera::All();
    const auto camera =
        std::find_if(cameras.rbegin(), cameras.rend(), [](const Camera* c) { return c->Layers().Has(kUILayer); });
    return camera == cameras.rend() ? nullptr : *camera;
}

HitBox* TouchRouter::TopmostAt(Vec2 screenPoint) {
    const Camera* camera = FindCamera();
    if (!camera) return nullptr;
    const std::vector<HitBox*> hits = HitBox::AllAt(screenPoint, *camera, kUILayer);
    return hits.empty() ? nullptr : hits.front();
}

void TouchRouter::Route() {
    Input& input = Input::Get();
    for (Touch& touch : input.mTouches) {
        if (touch.began) Begin(touch);
        const auto capture = std::ranges::find(mCaptures, touch.id, &Capture::touch);
        if (capture == mCaptures.end()) continue;

        const Ref<HitBox> box = capture->box;
        if (touch.ended) mCaptures.erase(capture);
        if (touch.panned && touch.delta != Vec2{} && !mLocked) Tell(box, &TouchListener::OnDrag, touch);
        if (touch.ended) End(touch, box);
    }
    if (input.Wheel() != 0 && !mLocked) Tell(TopmostAt(input.Pointer()), &TouchListener::OnWheel, input.Wheel());
}

void TouchRouter::Begin(Touch& touch) {
    const Ref<HitBox> box = TopmostAt(touch.start);
    touch.beganOverUI = static_cast<bool>(box);
    // A second finger on the same box would click it twice.
    const bool taken = std::ranges::find(mCaptures, box, &Capture::box) != mCaptures.end();
    if (!box || taken || mLocked || touch.id < kLeftMouseButton) return;
    mCaptures.push_back({touch.id, box});
    Tell(box, &TouchListener::OnPress, touch);
}

void TouchRouter::End(const Touch& touch, Ref<HitBox> box) const {
    // A box may shrink under the finger; it loses the click only to another one that has come over it.
    const HitBox* under = TopmostAt(touch.position);
    const bool covered = box && under && box != under && under->SortKey() > box->SortKey();
    const bool clicks = touch.IsTap() && !mLocked && box && box->IsRunning() && !covered;
    Tell(box, &TouchListener::OnRelease, touch);
    if (!clicks) return;
    Tell(box, &TouchListener::OnClick, touch);
    if (box) box->Click();
}

} // namespace engine
