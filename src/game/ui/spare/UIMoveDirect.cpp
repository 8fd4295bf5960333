/*
 * Flies an object along a bent way, with its activation as the start signal. `StartDirect()`
 * stores the ends and the callback, then activates the object; `OnActivated()` works out the
 * positions and the bend, and `Update()` moves it. When the time is up it deactivates the object,
 * and `OnDeactivated()` puts it on the goal and runs the callback.
 */
#include "game/ui/spare/UIMoveDirect.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/spare/Chances.h"

namespace game {
namespace {

constexpr Vec2 kAboveGoal{0, 20};

} // namespace

DESCRIBE(UIMoveDirect) {
    FIELD(mAniSpeed);
    FIELD(mAniCurve);
    FIELD(mScaleCurveX);
    FIELD(mScaleCurveY);
    FIELD(mAniAlpha);
    FIELD(mStartSprite).Optional();
    FIELD(mDurationAppear);
    FIELD(mDuration_Move);
    FIELD(mCurveWay);
    FIELD(mMinCurveValue);
    FIELD(mMaxCurveValue);
    FIELD(mTrFrom).Optional();
    FIELD(mTrGoal).Optional();
    type.Operation("StartDirect", static_cast<void (Self::*)()>(&Self::StartDirect));
}

void UIMoveDirect::StartDirect(Vec2 from, Vec2 goal, Callback callback) {
    // Objects left from an earlier flight would make `OnActivated()` overwrite these points.
    mTrFrom = mTrGoal = nullptr;
    mVecFrom = InParentSpace(from);
    mVecGoal = InParentSpace(goal);
    mCallback = std::move(callback);
    StartDirect();
}

void UIMoveDirect::StartDirect(SceneObject& from, SceneObject& goal, Callback callback) {
    mTrFrom = from;
    mTrGoal = goal;
    mCallback = std::move(callback);
    StartDirect();
}

void UIMoveDirect::StartDirect() {
    // A running component gets no new activation, so the flight is restarted by hand.
    if (IsRunning()) return OnActivated();
    SetEnabled(true);
    Object().SetActive(true);
}

Vec2 UIMoveDirect::InParentSpace(Vec2 worldPoint) const {
    const SceneObject* parent = Object().Parent();
    return parent ? parent->ToWorld().Inverse().Point(worldPoint) : worldPoint;
}

void UIMoveDirect::OnActivated() {
    if (mTrFrom) mVecFrom = InParentSpace(mTrFrom->WorldPosition());
    if (mTrGoal) mVecGoal = InParentSpace(mTrGoal->WorldPosition()) + kAboveGoal;
    Object().SetPosition(mVecFrom);
    mDelta = 0;

    Random& random = Chance::Get().Looks();
    const bool left = mCurveWay == CurveWay::Random ? Math::RandomBool(random) : mCurveWay == CurveWay::Left;
    const Vec2 ahead = (mVecGoal - mVecFrom).Normalized();
    // The bend is at right angles to the way: for a flight along (1, 0), left is (0, 1), times a
    // random length.
    mBend = (left ? Vec2{-ahead.y, ahead.x} : Vec2{ahead.y, -ahead.x}) * random.Range(mMinCurveValue, mMaxCurveValue);
}

void UIMoveDirect::Update() {
    mDelta += Clock::Get().Delta(Time::Real);
    if (mDelta >= Duration()) return Object().SetActive(false);
    if (mDelta < mDurationAppear) return;

    // With 0.5 seconds of waiting and 2 of flight, 1.5 gives 0.5. If the flight takes 0 seconds,
    // one of the returns above comes first, so this never divides by zero.
    const float time = (mDelta - mDurationAppear) / mDuration_Move;
    Object().SetPosition(Lerp(mVecFrom, mVecGoal, Clamp01(mAniSpeed.At(time))) + mBend * mAniCurve.At(time));
    if (!mStartSprite) return;
    mStartSprite->Object().SetScale({mScaleCurveX.At(time), mScaleCurveY.At(time)});
    mStartSprite->SetAlpha(mAniAlpha.At(time));
}

void UIMoveDirect::OnDeactivated() {
    // `Update()` stops without a step at the very end, so the goal is set here.
    Object().SetPosition(mVecGoal);
    // A copy, since it may start the next flight with another.
    if (const Callback callback = mCallback) callback();
}

} // namespace game
