/*
 * Moves the content over time: a press holds it, a drag carries it along, and a release lets it
 * glide until it rests or a spring takes over. The state says which of these may act, and each
 * entry point returns early if it doesn't fit. A moving spring wins over momentum: Glide drops the
 * momentum and rests as soon as it finds one. LateUpdate reports the end of a movement once, when
 * the state is Resting and no spring is left.
 */
#include "engine/ui/ScrollView.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/PanelSpring.h"
#include "engine/ui/TouchRouter.h"

namespace engine {
namespace {

constexpr float kCoastingSpeed = 150; ///< Below this it seems to stand, and a touch is meant for what lies there.
constexpr float kWheelStep = 180;
constexpr float kPanStrength = 16;

} // namespace

PanelSpring* ScrollView::MovingSpring() const {
    auto* spring = Object().Find<PanelSpring>();
    return spring && spring->IsMoving() ? spring : nullptr;
}

bool ScrollView::IsCoasting() const {
    const PanelSpring* spring = MovingSpring();
    // A spring's speed is taken as the way left times its strength: at strength 16 it coasts while
    // more than about 9.4 units remain.
    const Vec2 velocity = spring ? (spring->Target() - Object().Position()) * spring->Strength() : mMomentum;
    return velocity.Length() > kCoastingSpeed;
}

void ScrollView::Stop() {
    if (PanelSpring* spring = MovingSpring()) spring->Stop();
    mMomentum = {};
    if (mState == State::Gliding) mState = State::Resting;
}

bool ScrollView::TakesDrag(const Touch& touch) const {
    if (!IsRunning()) return false;
    // A slanting drag counts too, unless a view around this one goes more its way.
    const Vec2 drag = TouchRouter::StepIn(Object(), touch.WholeDrag());
    const SceneObject* parent = Object().Parent();
    const auto* outer = parent ? parent->FindAbove<ScrollView>(Inactive::Skip) : nullptr;
    // Within another running view, a vertical one takes a drag of (30, 40) but leaves (40, 30) to
    // the outer one. Equal parts stay here.
    return !outer || !outer->IsRunning() || Allowed(drag).Length() >= (drag - Allowed(drag)).Length();
}

void ScrollView::Press() {
    if (!IsRunning() || mState == State::Held) return;
    if (Centers()) mCenterOnChild->NoteNearest();
    Stop();
    InvalidateBounds();
    mState = State::Held;
}

void ScrollView::Drag(const Touch& touch) {
    if (mState == State::Held) {
        mState = State::Dragged;
        mDragSpeed = {};
        mWasMoving = true;
    }
    if (mState != State::Dragged) return;
    Stop();
    const Vec2 step = Allowed(TouchRouter::StepIn(Object(), touch.delta));
    mDragSpeed.Add(step);

    // Past an end the finger has gone further than the content. Find where it is now, and resist from there.
    const Vec2 view = View().Size();
    const Vec2 overshoot = OvershootAfter({});
    const Vec2 unresisted = Vec2{PullBehind(overshoot.x, view.x), PullBehind(overshoot.y, view.y)} - overshoot + step;
    const Vec2 pull = OvershootAfter(unresisted);
    // In a view of 1000, a pull of 100 shows as about 52. After a step of 100 more the pull is 200
    // and shows as 99, so the content moves by 47.
    MoveRelative(unresisted - pull + Vec2{Resisted(pull.x, view.x), Resisted(pull.y, view.y)});
}

void ScrollView::Release() {
    if (mState != State::Held && mState != State::Dragged) return;
    // A mere press glides too. Its momentum is zero since Press, so it rests at once, unless it
    // was caught past an end and has to bounce back.
    const bool dragged = std::exchange(mState, State::Gliding) == State::Dragged;
    if (dragged) mMomentum = mDragSpeed.AtRelease();
    if (Centers()) mCenterOnChild->Recenter();
    if (dragged) onDragFinished.Tell();
}

void ScrollView::Scroll(float notches) {
    if (!IsRunning() || notches == 0) return;
    if (!Centers()) return Pan((mMovement == Movement::Horizontal ? Vec2{1, 0} : Vec2{0, -1}) * (notches * kWheelStep));
    mCenterOnChild->NoteNearest();
    mCenterOnChild->TurnPage(notches > 0 ? -1 : 1);
}

void ScrollView::Pan(Vec2 step) {
    if (!IsRunning()) return;
    InvalidateBounds();
    const PanelSpring* spring = MovingSpring();
    // What a running spring still had to go is added, so that quick turns of the wheel add up.
    const Vec2 stillToGo = spring ? spring->Target() - Object().Position() : Vec2{};
    PanelSpring::Begin(Object(), Constrained(PositionAfter(step) + stillToGo), kPanStrength);
}

void ScrollView::Update() {
    if (mState == State::Dragged) mDragSpeed.EndTick();
    if (mState == State::Gliding) Glide();
}

void ScrollView::Glide() {
    if (MovingSpring()) {
        mMomentum = {};
        mState = State::Resting;
        return;
    }
    const Vec2 overshoot = OvershootAfter({});
    const GlideTick x = GlideOn(mMomentum.x, overshoot.x);
    const GlideTick y = GlideOn(mMomentum.y, overshoot.y);
    const Vec2 before = Object().Position();
    mMomentum = Allowed({x.velocity, y.velocity});
    // Stop only clears momentum and state. The last step is still made below, and after a bounce
    // it is exactly the overshoot that was left.
    if (x.rests && y.rests) Stop();
    MoveRelative({x.step, y.step});
    if (Object().Position() != before) mWasMoving = true;
}

void ScrollView::LateUpdate() {
    UpdateScrollBars();
    if (MovingSpring()) {
        mWasMoving = true;
    } else if (mState == State::Resting && std::exchange(mWasMoving, false)) {
        // The copy keeps the function alive while it runs, even if it assigns another to
        // onStoppedMoving.
        if (const std::function<void()> stopped = onStoppedMoving) stopped();
    }
}

void ScrollView::OnDeactivated() {
    // Whatever it was pulled to, it comes back from there when it runs again.
    if (mState != State::Resting) mState = State::Gliding;
    mMomentum = {};
}

} // namespace engine
