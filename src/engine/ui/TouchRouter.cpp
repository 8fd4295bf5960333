/*
 * Turns the touches of each tick into presses, drags, releases, clicks and wheel turns for
 * components at and above a hit box. Route drives it: a press that passes Begin leaves a Capture,
 * which ties the touch to its box and drag listeners until End. Beside that runs a record of
 * recent taps, by which IsStray refuses a press meant for what lay there before. Listeners may
 * stop or destroy things, so boxes and components are held as Refs and tested again before they
 * are told.
 */
#include "engine/ui/TouchRouter.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Costly.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchGate.h"

#include <algorithm>

namespace engine {
namespace {

/// A finger that stays on the glass for longer rests there.
constexpr float kLongestTap = 0.4f;
/// How far a finger strays that taps on at one place, in UI units: 9 mm on a phone.
constexpr float kPlace = 150;

/// Null unless it runs.
DragListener* AsDragListener(Ref<Component> component) {
    return component && component->IsRunning() ? dynamic_cast<DragListener*>(component.Get()) : nullptr;
}

// Drag listeners on the box's own object are left out, since TellEach reaches them through the
// capture's list; told here too, they would hear a press twice.
template <class Parameter, class Value>
void Tell(Ref<HitBox> box, void (TouchListener::*hook)(Parameter), const Value& value) {
    if (!box) return;
    for (Component& component : box->Object().Components()) {
        auto* listener = dynamic_cast<TouchListener*>(&component);
        if (listener && component.IsRunning() && !AsDragListener(component)) (listener->*hook)(value);
    }
}

// Walks from the box up to the root, so the nearest comes first. Drag and Wheel rely on that
// order.
std::vector<Ref<Component>> DragListenersOver(const HitBox& box) {
    std::vector<Ref<Component>> listeners;
    for (const SceneObject* object = &box.Object(); object; object = object->Parent()) {
        for (Component& component : object->Components()) {
            if (AsDragListener(component)) listeners.emplace_back(component);
        }
    }
    return listeners;
}

void TellEach(const std::vector<Ref<Component>>& listeners, void (TouchListener::*hook)(const Touch&),
              const Touch& touch) {
    for (const Ref<Component> each : listeners) {
        if (DragListener* listener = AsDragListener(each)) (listener->*hook)(touch);
    }
}

bool IsDeaf(const HitBox& box) {
    for (const SceneObject* object = &box.Object(); object; object = object->Parent()) {
        const TouchGate* gate = object->Find<TouchGate>();
        if (gate && !gate->LetsTouchesIn()) return true;
    }
    return false;
}

bool IsSmall(const HitBox& box) {
    const Vec2 size = box.Object().ToWorld().Bounds(box.Area()).Size() * kUIUnitsPerWorldUnit;
    return std::min(size.x, size.y) < HitBox::kLeastSize;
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
    if (hits.empty()) return nullptr;
    // What a small box reaches beyond its area, it doesn't take from the areas of its siblings.
    const Vec2 point = camera->ScreenToWorld(screenPoint);
    // Take A on top, touched just outside its area, and its small sibling B, touched inside: B
    // wins. The first hit that isn't small or has another parent ends the search, and A keeps the
    // touch.
    for (HitBox* hit : hits) {
        if (hit->Object().Parent() != hits.front()->Object().Parent() || !IsSmall(*hit)) break;
        if (hit->AreaContains(point, 0)) return hit;
    }
    return hits.front();
}

Vec2 TouchRouter::PointIn(const SceneObject& object, Vec2 screenPoint) {
    const Camera* camera = FindCamera();
    return camera ? object.ToWorld().Inverse().Point(camera->ScreenToWorld(screenPoint)) : Vec2{};
}

Vec2 TouchRouter::StepIn(const SceneObject& object, Vec2 screenStep) {
    const Camera* camera = FindCamera();
    if (!camera) return {};
    // The difference of two converted points cancels the camera's position, so a step of zero
    // stays zero.
    return object.ToWorld().Inverse().Vector(camera->ScreenToWorld(screenStep) - camera->ScreenToWorld({}));
}

void TouchRouter::PassToWorld() {
    // This lasts because Begin sets beganOverUI before it tells anyone of the press.
    if (mCurrent) mCurrent->beganOverUI = false;
}

void TouchRouter::Route() {
    Input& input = Input::Get();
    for (Touch& touch : input.mTouches) {
        mCurrent = &touch;
        if (touch.began || touch.ended) TapOn(touch);
        if (touch.began) Begin(touch);
        // Looked up after Begin, so a touch that begins and ends in one tick still gets its
        // release and click.
        const auto capture = std::ranges::find(mCaptures, touch.id, &Capture::touch);
        if (capture == mCaptures.end()) {
            if (touch.IsTap() && !touch.beganOverUI) Remember(touch, std::nullopt);
            continue;
        }

        if (touch.panned && touch.delta != Vec2{} && !mLocked) Drag(touch, *capture);
        if (touch.ended) {
            End(touch, *capture);
            mCaptures.erase(capture);
        }
    }
    mCurrent = nullptr;
    if (input.Wheel() != 0 && !mLocked) Wheel(input.Wheel(), input.Pointer());
}

bool TouchRouter::Tap::IsNear(Vec2 point, float reach) const {
    return !Clock::Get().Reached(ends) && Distance(point, screenPoint) <= reach * Screen::Get().PixelsPerUIUnit();
}

void TouchRouter::Remember(const Touch& tap, std::optional<Ref<HitBox>> box) {
    mLastTap = {box, tap.position, Clock::Get().After(kDoubleTapSeconds, Time::Real)};
    // Drops what has ended and the former tap on the same box and place, so repeated taps don't
    // pile up.
    std::erase_if(mTaps, [&](const Tap& former) {
        return Clock::Get().Reached(former.ends) || (former.box == box && former.IsNear(tap.position, kPlace));
    });
    mTaps.push_back(*mLastTap);
}

void TouchRouter::TapOn(const Touch& touch) {
    // A tap released at 1.0 s ends at 1.3; a press near it at 1.2 moves that to 1.6, and its
    // release at 1.4 to 1.7. mLastTap is a separate copy and keeps its 1.3.
    const Deadline rested = Clock::Get().After(touch.ended ? kDoubleTapSeconds : kLongestTap, Time::Real);
    for (Tap& former : mTaps) {
        if (former.IsNear(touch.start, kPlace)) former.ends = rested;
    }
}

bool TouchRouter::IsStray(const Touch& touch, const HitBox* under) const {
    const bool costs = under && under->Object().FindAbove<Costly>(Inactive::Skip);
    const auto isMeantFor = [&](const Tap& former) {
        if (!former.IsNear(touch.start, costs ? kPlace : HitBox::kLeastSize / 2)) return false;
        // While the tapped box is still there, this is a quick tap on it or on its neighbour.
        const HitBox* tapped = former.box ? former.box->Get() : nullptr;
        const bool isGone = former.box && !tapped;
        // After a tap on the world, tapped is null, so the press strays if boxes now lie under
        // both points. While the tapped box is still topmost at its old point, a press on its
        // neighbour counts.
        return isGone || (under != tapped && TopmostAt(former.screenPoint) != tapped);
    };
    // What is Costly is checked against all remembered taps in the wide reach, other boxes against
    // the last tap in the narrow one.
    return costs ? std::ranges::any_of(mTaps, isMeantFor) : mLastTap && isMeantFor(*mLastTap);
}

void TouchRouter::Begin(Touch& touch) {
    Ref<HitBox> box = TopmostAt(touch.start);
    const bool strays = IsStray(touch, box.Get());
    // Set before the refusals below, so that a stray or deaf press doesn't reach the world either.
    touch.beganOverUI = box || strays;
    // A second finger on the same box would click it twice.
    const bool taken = std::ranges::find(mCaptures, box, &Capture::box) != mCaptures.end();
    if (!box || strays || taken || mLocked || touch.IsOtherMouseButton() || IsDeaf(*box)) return;

    std::vector<Ref<Component>> listeners = DragListenersOver(*box);
    std::erase_if(listeners, [this](Ref<Component> listener) { // Each follows one finger at a time.
        return std::ranges::any_of(
            mCaptures, [&](const Capture& other) { return std::ranges::count(other.dragListeners, listener) > 0; });
    });
    const auto coasts = [](Ref<Component> each) { return AsDragListener(each)->IsCoasting(); };
    // The capture is still made, without the box: the listeners hear the press and can stop, and
    // the box gets no click.
    if (std::ranges::any_of(listeners, coasts)) box = nullptr;
    const Capture& capture = mCaptures.emplace_back(touch.id, box, std::move(listeners));
    Tell(box, &TouchListener::OnPress, touch);
    TellEach(capture.dragListeners, &TouchListener::OnPress, touch);
}

void TouchRouter::Drag(const Touch& touch, Capture& capture) {
    if (!capture.dragged) {
        const auto taker = std::ranges::find_if(capture.dragListeners, [&touch](Ref<Component> each) {
            return AsDragListener(each) && AsDragListener(each)->TakesDrag(touch);
        });
        // A null Ref inside the optional means that the listeners were asked and none took the
        // drag, so nobody is asked again.
        capture.dragged = taker == capture.dragListeners.end() ? nullptr : *taker;
    }
    Tell(capture.box, &TouchListener::OnDrag, touch);
    if (DragListener* listener = AsDragListener(*capture.dragged)) listener->OnDrag(touch);
}

void TouchRouter::End(const Touch& touch, const Capture& capture) {
    // A box may shrink under the finger; it loses the click only to another one that has come over it.
    const Ref<HitBox> box = capture.box;
    const HitBox* under = TopmostAt(touch.position);
    const bool covered = box && under && box != under && under->SortKey() > box->SortKey();
    // Decided before the release is told, as a listener may move, stop or lock things in
    // OnRelease.
    const bool clicks = touch.IsTap() && !mLocked && box && box->IsRunning() && !covered && !IsDeaf(*box);
    Tell(box, &TouchListener::OnRelease, touch);
    TellEach(capture.dragListeners, &TouchListener::OnRelease, touch);
    // Comes before the click, which may destroy the box: the emptied Ref then marks a quick second
    // press there as stray.
    if (touch.IsTap() && box) Remember(touch, box);
    if (!clicks) return;
    Tell(box, &TouchListener::OnClick, touch);
    if (box) box->Click();
}

void TouchRouter::Wheel(float notches, Vec2 screenPoint) {
    const Ref<HitBox> box = TopmostAt(screenPoint);
    if (!box) return;
    const std::vector<Ref<Component>> listeners = DragListenersOver(*box);
    if (!listeners.empty()) AsDragListener(listeners.front())->OnWheel(notches);
    Tell(box, &TouchListener::OnWheel, notches);
}

} // namespace engine
