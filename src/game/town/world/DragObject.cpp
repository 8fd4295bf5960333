/*
 * Pans an object with one finger, within bounds that keep the view covered. Update adds the
 * finger's step to mRemaining, moves by a share of that through MoveTo and keeps the rest for
 * later frames. SetViewSize works out the bounds from the scale, so it has to run again when the
 * scale changes.
 */
#include "game/town/world/DragObject.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/TouchRouter.h"

namespace game {

DESCRIBE(DragObject) {
    FIELD(Dampening);
    FIELD(Inertia);
    FIELD(size);
}

float DragObject::MinimumScale() const {
    // The axis that needs more decides: a view of 800 by 600 over art of 1000 by 500 gives
    // max(0.8, 1.2) = 1.2.
    return std::max(mViewSize.x / size.x, mViewSize.y / size.y);
}

void DragObject::SetViewSize(Vec2 viewSize) {
    mViewSize = viewSize;
    const Vec2 covered = size * Object().Scale();
    // Art 1000 wide under a view of 800 may move 100 either way. Art narrower than the view gets 0
    // and stays in the middle.
    mMaxPosition = {std::max(0.0f, std::floor((covered.x - viewSize.x) / 2)),
                    std::max(0.0f, std::floor((covered.y - viewSize.y) / 2))};
    SetPlace(mPlace);
}

void DragObject::SetPlace(Vec2 place) {
    MoveTo(place * Object().Scale());
    // Comes after MoveTo, which stores the clamped place. Keeping the wanted one lets SetViewSize
    // try it again when the bounds widen.
    mPlace = place;
}

void DragObject::MoveTo(Vec2 position) {
    Object().SetPosition({std::clamp(position.x, -mMaxPosition.x, mMaxPosition.x),
                          std::clamp(position.y, -mMaxPosition.y, mMaxPosition.y)});
    mPlace = Object().Position() / Object().Scale();
}

void DragObject::OnDrag(Vec2 screenDelta) {
    MoveTo(Object().Position() + TouchRouter::StepIn(*Object().Parent(), screenDelta));
}

Vec2 DragObject::FingerStep() const {
    const std::span touches = Input::Get().Touches();
    if (touches.size() != 1 || TouchRouter::Get().IsLocked()) return {};
    const Touch& touch = touches.front();
    if (touch.beganOverUI || !touch.panned || touch.IsOtherMouseButton()) return {};
    return TouchRouter::StepIn(*Object().Parent(), touch.delta);
}

void DragObject::Update() {
    mRemaining += FingerStep();
    if (mRemaining == Vec2{}) return;
    // The exponent makes the pace independent of the frame rate. With Dampening 5 and a frame of
    // 0.1 seconds, the share is about 0.39.
    const float share = Dampening < 0 ? 1 : 1 - std::exp(-Dampening * Clock::Get().Delta(Time::Real));
    const Vec2 wanted = Object().Position() + mRemaining * share;
    MoveTo(wanted);
    Vec2 left = mRemaining * (1 - share);
    // With 10 to go and a share of 0.4, 6 are left; an Inertia of 0.5 raises that to 8, so it
    // glides further.
    if (Input::Get().Touches().empty() && Dampening > 0) left = Lerp(left, mRemaining, Inertia);
    // At its bounds it rests, and a tenth of a unit is nothing to glide for.
    constexpr float kRest = 0.1f;
    if (Object().Position().x != wanted.x || std::abs(left.x) < kRest) left.x = 0;
    if (Object().Position().y != wanted.y || std::abs(left.y) < kRest) left.y = 0;
    mRemaining = left;
}

} // namespace game
