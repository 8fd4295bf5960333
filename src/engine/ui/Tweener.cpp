/*
 * Moves the share mFactor between 0 and 1 tick by tick and hands it, bent by the curve, to Show.
 * Play sets the direction and enables; LateUpdate waits out the delay, steps, and at the end
 * finishes, starts over or turns round.
 */
#include "engine/ui/Tweener.h"

#include "engine/core/Describe.h"

namespace engine {

DESCRIBE(Tweener) {
    type.Field("seconds", &Tweener::mSeconds);
    type.Field("delay", &Tweener::mDelay);
    type.Field("curve", &Tweener::mCurve);
    type.Field("style", &Tweener::mStyle);
    type.Field("realTime", &Tweener::mRealTime);
    type.Field("call", &Tweener::mCall);
    OPERATION(PlayForward);
    OPERATION(PlayReverse);
    OPERATION(Restart);
    OPERATION(Finish);
}

void Tweener::Sample(float factor) {
    mFactor = Clamp01(factor);
    Show(mCurve.At(mFactor));
}

void Tweener::Play(float direction) {
    mDirection = direction;
    SetEnabled(true);
}

void Tweener::ResetToBeginning() {
    mWaited = 0;
    Sample(mDirection > 0 ? 0 : 1);
}

void Tweener::Restart() {
    PlayForward();
    ResetToBeginning();
}

void Tweener::Finish() {
    if (!IsEnabled()) return;
    mWaited = 0;
    Sample(mDirection > 0 ? 1 : 0);
    // Comes before the callbacks, so that one of them can start the tweener again without its
    // being switched off here.
    SetEnabled(false);
    mCall();
    onFinished.Tell();
}

void Tweener::LateUpdate() {
    constexpr float kRoundingError = 1e-4f;
    const float delta = Clock::Get().Delta(mRealTime ? Time::Real : Time::Game);
    if (mWaited + kRoundingError < mDelay) {
        mWaited += delta;
        return Sample(mFactor);
    }
    const float step = delta / std::max(mSeconds, kRoundingError);
    const float left = mDirection > 0 ? 1 - mFactor : mFactor;
    if (step + kRoundingError < left) return Sample(mFactor + step * mDirection);
    if (mStyle == TweenStyle::Once) return Finish();

    if (mStyle == TweenStyle::PingPong) mDirection = -mDirection;
    // The time past the end is carried over: from 0.9, a step of 0.25 leaves 0.15, so Loop goes on
    // at 0.15 and PingPong, turned round, at 0.85.
    const float beyond = std::fmod(step - left, 1.0f);
    Sample(mDirection > 0 ? beyond : 1 - beyond);
}

} // namespace engine
