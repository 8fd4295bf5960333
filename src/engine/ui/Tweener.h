#pragma once

#include "engine/motion/Curve.h"
#include "engine/scene/Call.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Listeners.h"

namespace engine {

NAMED_ENUM(TweenStyle, Once, Loop, PingPong);

/// A tween that stands in a template, and can be played again and backwards. It plays while it is enabled, and
/// disables itself at its end. For a move that code starts once, take `Tween`. Tweeners.h has the kinds.
class Tweener : public Component {
    // Fields: seconds, delay, curve, style, realTime, call. Operations: PlayForward, PlayReverse, Restart, Finish.
    COMPONENT(Tweener, Component);

public:
    float Duration() const { return mSeconds; }
    void SetDuration(float seconds) { mSeconds = seconds; }
    /// It passes before the first step, and again after each reset or end.
    void SetDelay(float seconds) { mDelay = seconds; }
    void SetStyle(TweenStyle style) { mStyle = style; }

    /// Shows the state at that share of its time, from 0 at its start value to 1 at its end value, and goes on there.
    void Sample(float factor);

    // Both go on from where it is.
    void PlayForward() { Play(1); }
    void PlayReverse() { Play(-1); }
    /// To where the direction in which it played last begins.
    void ResetToBeginning();
    /// Plays forward from its start value.
    void Restart();
    /// Jumps to its end, and tells of that, if it is playing.
    void Finish();

    Listeners<> onFinished;

protected:
    /// Some curves take the share beyond 0 and 1.
    virtual void Show(float share) = 0;

    /// Late, so that what was switched on anywhere in this tick is never drawn before its first step.
    void LateUpdate() override;

private:
    void Play(float direction);

    float mSeconds = 1;
    float mDelay = 0;
    Curve mCurve;
    TweenStyle mStyle = TweenStyle::Once;
    bool mRealTime = true;
    Call mCall; ///< At its end.

    float mFactor = 0;
    float mDirection = 1;
    float mWaited = 0;
};

/// A tweener between two values. A kind says where the value lives, and describes `from` and `to`.
template <class T> class ValueTweener : public Tweener {
public:
    virtual T Value() const = 0;
    virtual void SetValue(T value) = 0;

    T from{};
    T to{};

protected:
    void Show(float share) override { SetValue(share == 1 ? to : Lerp(from, to, share)); }
};

/// Plays the object's tweener of that kind, or a new one, once from the present value. In no time it ends at once.
template <class Kind> Kind& BeginTweener(SceneObject& object, float seconds, decltype(Kind::to) to) {
    Kind& tweener = object.GetOrAdd<Kind>();
    tweener.from = tweener.Value();
    tweener.to = to;
    tweener.SetDuration(seconds);
    tweener.SetDelay(0);
    tweener.SetStyle(TweenStyle::Once);
    tweener.onFinished.Clear();
    tweener.Restart();
    if (seconds <= 0) tweener.Finish();
    return tweener;
}

} // namespace engine
