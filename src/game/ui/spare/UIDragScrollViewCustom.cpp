/*
 * Passes presses, drags and releases to the scroll views, but holds drags back during a pinch or a
 * drag with the second mouse button, which `Update()` polls from the input. Zooms by gesture,
 * wheel or call go through `ZoomTo()`, which limits the scale, tells the listener and scrolls to
 * keep the same spot in the middle. Timed zooms are a routine that calls it once a frame.
 * `SetScaleByScreen()` instead adapts the limits and sets the scale directly.
 */
#include "game/ui/spare/UIDragScrollViewCustom.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PanelSpring.h"
#include "game/ui/spare/ScrollToTarget.h"
#include "game/ui/spare/UIScrollViewCustom.h"

namespace game {
namespace {

constexpr int kSecondMouseButton = -2;
constexpr float kWheelPerNotch = 0.1f;

void Tell(const std::function<void()> callback) { // NOLINT(performance-*): it may replace itself.
    if (callback) callback();
}

Vec2 MiddleOf(const ScrollView& view) {
    return view.GetPanel().WorldClipRegion().Center();
}

} // namespace

DESCRIBE(UIDragScrollViewCustom) {
    FIELD(mScrollView_Horizontal).Optional();
    FIELD(mCenterChild).Optional();
    FIELD(mScaleRoot).Optional();
    FIELD(mIsOnlyOneWayScroll);
    FIELD(mBaseScale);
    FIELD(mFirstScale);
    FIELD(mMaxScale);
    FIELD(mMinScale);
    FIELD(mScaleLowLimit);
    FIELD(mWheelMultiplier);
    FIELD(mPinchMultiplier);
}

float UIDragScrollViewCustom::CurScale() const {
    return mScaleRoot ? mScaleRoot->Scale().x : 0;
}

void UIDragScrollViewCustom::OnPress(const Touch& touch) {
    mPressed = true;
    if (ScrollView* view = GetScrollView()) {
        view->SetMovement(Movement::Unrestricted);
        // Stopping a spring drops its callback, so a press that cuts the motion short runs it here
        // first. The field is emptied before the call, so the callback can't run twice.
        if (PanelSpring* spring = view->MovingSpring()) Tell(std::exchange(spring->onFinished, {}));
        view->Stop();
    }
    DragScrollView::OnPress(touch);
    if (mScrollView_Horizontal) mScrollView_Horizontal->Press();
}

void UIDragScrollViewCustom::OnRelease(const Touch& touch) {
    if (mIsOnlyOneWayScroll) {
        mIsDecidedDirection = false;
        if (ScrollView* view = GetScrollView()) view->SetMovement(Movement::Vertical);
        Tell(mCallbackReleaseTouch);
    }
    mPressed = false;
    DragScrollView::OnRelease(touch);
    if (mScrollView_Horizontal) mScrollView_Horizontal->Release();
}

void UIDragScrollViewCustom::OnDrag(const Touch& touch) {
    if (IsPinching() || SecondMouseButton()) return;
    if (mIsOnlyOneWayScroll) return DragOneWay(touch);
    DragScrollView::OnDrag(touch);
    if (mScrollView_Horizontal) mScrollView_Horizontal->Drag(touch);
}

void UIDragScrollViewCustom::DragOneWay(const Touch& touch) {
    ScrollView* view = GetScrollView();
    if (!view) return;
    // Only the first drag after a release compares the axes: a step of (5, 3) makes it horizontal,
    // (3, 3) vertical, since a tie isn't greater.
    if (!std::exchange(mIsDecidedDirection, true))
        mIsScrollingHorizon = std::abs(touch.delta.x) > std::abs(touch.delta.y);
    view->SetCenterOnChild(mIsScrollingHorizon ? nullptr : mCenterChild.Get());
    view->SetMovement(mIsScrollingHorizon ? Movement::Horizontal : Movement::Vertical);
    DragScrollView::OnDrag(touch);
}

void UIDragScrollViewCustom::OnWheel(float notches) {
    if (!mScaleRoot) {
        DragScrollView::OnWheel(notches);
        if (mScrollView_Horizontal) mScrollView_Horizontal->Scroll(notches);
        return;
    }
    // With a multiplier of 0.5, one notch changes the scale by 0.05. If the limits leave the scale
    // as it is, nobody is told and nothing is centred again.
    if (!ZoomTo(CurScale() + notches * kWheelPerNotch * mWheelMultiplier)) return;
    Tell(mCallbackReleaseTouch);
    if (ScrollView* view = GetScrollView()) view->SetMovement(Movement::Vertical);
    if (mCenterChild) mCenterChild->Recenter();
}

void UIDragScrollViewCustom::OnPan(Vec2 step) {
    if (!IsRunning() || IsPinching() || SecondMouseButton()) return;
    if (ScrollView* view = GetScrollView()) view->Pan(step);
    if (mScrollView_Horizontal) mScrollView_Horizontal->Pan(step);
}

bool UIDragScrollViewCustom::IsPinching() const {
    const auto isFinger = [](const Touch& touch) { return !touch.IsMouse(); };
    // It takes exactly two fingers: a third one ends the pinch and lets drags through again.
    return mScaleRoot && mPressed && std::ranges::count_if(Input::Get().Touches(), isFinger) == 2;
}

const Touch* UIDragScrollViewCustom::SecondMouseButton() const {
    const std::span<const Touch> touches = Input::Get().Touches();
    const auto button = std::ranges::find(touches, kSecondMouseButton, &Touch::id);
    if (!mScaleRoot || button == touches.end()) return nullptr;
    // What counts is where the button went down, so the zoom goes on when the pointer leaves the
    // view.
    const HitBox* box = TouchRouter::TopmostAt(button->start);
    return box && box->Object().IsWithin(Object()) ? &*button : nullptr;
}

void UIDragScrollViewCustom::Update() {
    if (IsPinching()) {
        ZoomTo(CurScale() + Input::Get().Pinch() * Screen::Get().PixelsPerUIUnit() * mPinchMultiplier);
    } else if (const Touch* button = SecondMouseButton()) {
        const Vec2 fromMiddle = button->position - Screen::Get().Size() / 2;
        // Subtracting the delta gives the previous position. Moving away from the middle of the
        // screen therefore zooms in, moving closer zooms out, and circling around it changes
        // nothing.
        ZoomTo(CurScale() + (fromMiddle.Length() - (fromMiddle - button->delta).Length()) * mPinchMultiplier);
    }
}

bool UIDragScrollViewCustom::ZoomTo(float scale) {
    const float before = CurScale();
    // Unlike `std::clamp`, this is also defined when the minimum exceeds the maximum;
    // `SetScaleByScreen()` changes the two independently.
    const float after = scale > mMaxScale ? mMaxScale : std::max(scale, mMinScale);
    if (!mScaleRoot || after == before) return false;

    const Ref<ScrollView> view = GetScrollView();
    const Vec2 root = mScaleRoot->WorldPosition();
    const Vec2 middle = view ? MiddleOf(*view) : root;
    mScaleRoot->SetScale(after);
    Tell(mCallbackZoom);
    // Scaling moves a spot away from the root by the ratio of the scales. With the root at 0, the
    // middle at 100 and a scale going from 0.5 to 1, the spot is now at 200, so the view scrolls
    // there. A former scale of 0 has no such ratio.
    if (before != 0) ScrollToTarget(view, root + (middle - root) * (after / before), Arrive::AtOnce);
    return true;
}

void UIDragScrollViewCustom::ZoomScale(float targetScale, Callback callback, float duration) {
    if (mScaleRoot && duration != 0) {
        StartRoutine(Animate(targetScale, duration, std::nullopt, std::move(callback)));
        return;
    }
    ZoomTo(targetScale);
    Tell(callback);
}

void UIDragScrollViewCustom::ZoomScaleAni(float targetScale, float duration, Vec2 targetPos, Callback callback) {
    StartRoutine(Animate(targetScale, duration, targetPos, std::move(callback)));
}

Routine UIDragScrollViewCustom::Animate(float targetScale, float duration, std::optional<Vec2> targetPos,
                                        Callback callback) {
    if (!mScrollView_Horizontal || !mScaleRoot) co_return Tell(callback);
    mScrollView_Horizontal->Stop();
    mScrollView_Horizontal->SetMovement(Movement::Unrestricted);

    // Kept in the root's own space, the point stays on the same spot of the content while the root
    // is scaled and moved.
    const Vec2 pointInRoot = mScaleRoot->ToWorld().Inverse().Point(targetPos.value_or(Vec2()));
    const float firstScale = CurScale();
    const double start = Clock::Get().Now(Time::Game);
    while (true) {
        const auto elapsed = static_cast<float>(Clock::Get().Now(Time::Game) - start);
        // The last share is exactly 1, which the test below needs to end the loop. A duration of 0
        // gets there at once, without a division.
        const float share = elapsed < duration ? elapsed / duration : 1;
        if (targetPos) MoveTowards(pointInRoot, share);
        ZoomTo(std::lerp(firstScale, targetScale, share));
        if (share == 1) break;
        co_await NextFrame();
    }
    Tell(callback);
}

// Covers a share of the distance still left, not of the whole way. Zoom aside, a point 100 units
// off is 75, 37.5 and 0 away after shares of 0.25, 0.5 and 1.
void UIDragScrollViewCustom::MoveTowards(Vec2 pointInRoot, float share) {
    const Transform toView = mScrollView_Horizontal->Object().ToWorld().Inverse();
    const Vec2 point = toView.Point(mScaleRoot->ToWorld().Point(pointInRoot));
    mScrollView_Horizontal->MoveRelative((toView.Point(MiddleOf(*mScrollView_Horizontal)) - point) * share);
}

void UIDragScrollViewCustom::SetScaleByScreen() {
    const Vec2 screen = Screen::Get().Size();
    const float tallness = (screen.y / screen.x) / (kReferenceScreen.y / kReferenceScreen.x);
    // Changes the fields in place, so a second call would apply the factor again.
    mBaseScale *= tallness;
    mMaxScale *= tallness;
    if (tallness < 1) mFirstScale /= tallness;
    if (!mScaleRoot) return;

    // Zoomed out all the way, the content just fills the view's width.
    const auto* view = dynamic_cast<UIScrollViewCustom*>(GetScrollView());
    if (Widget* bound = view ? view->BoundWidget() : nullptr) {
        const Vec2 viewSize = view->GetPanel().WorldClipRegion().Size();
        // Content 2000 wide at scale 0.5 in a view 1000 wide fits at 0.25. A minimum of 0.3 then
        // becomes 0.25, and a low limit of 0.36 follows in proportion to 0.3.
        const float fittingScale = viewSize.x / bound->WorldBounds().Size().x * CurScale();
        const float growth = fittingScale / std::exchange(mMinScale, fittingScale);
        mScaleLowLimit *= growth;
        bound->Object().SetWorldPosition(bound->Object().WorldPosition() - Vec2{0, viewSize.y / 2 / growth});
    }
    // Comes last because the measurement above needs the old scale. It bypasses `ZoomTo()`, so no
    // limit applies and no callback runs.
    mScaleRoot->SetScale(mBaseScale);
}

} // namespace game
