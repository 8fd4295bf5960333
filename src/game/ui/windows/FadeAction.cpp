/*
 * Runs fades as routines, one at a time, from a queue. `Play` queues, `PlayNext` starts the front
 * one if none is playing, and `Run` takes it through its halves, each done by `PlayHalf`.
 * `mIsPlaying` is the lock between them: each way out of a fade must release it before `PlayNext`,
 * or the queue stands still.
 */
#include "game/ui/windows/FadeAction.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Tweeners.h"
#include "engine/ui/Widget.h"

namespace game {

DESCRIBE(FadeAction) {
    FIELD(mSpriteFade);
    FIELD(mSpinner).Optional();
}

void FadeAction::Play(UIWindowFadeData fade) {
    // A fade with a fade-out callback waits its turn, because something depends on that call. One
    // without it is dropped while another plays, and otherwise goes ahead of those waiting.
    if (fade.mFadeOutCallBack) mWaiting.push_back(std::move(fade));
    else if (!mIsPlaying) mWaiting.push_front(std::move(fade));
    PlayNext();
}

void FadeAction::PlayNext() {
    if (mIsPlaying || mWaiting.empty()) return;
    UIWindowFadeData fade = std::move(mWaiting.front());
    mWaiting.pop_front();
    mIsPlaying = true;
    StartRoutine(Run(std::move(fade)));
}

Routine FadeAction::Run(UIWindowFadeData fade) {
    if (fade.mFadeActionType == Fade::In) {
        // What has faded out clears from where it is.
        if (mSpriteFade && mState != Fade::Out) mSpriteFade->SetAlpha(1);
    } else {
        co_await PlayHalf(Fade::Out, fade.mDuration, fade.mStartDelay, fade.mDarkness);
        const bool staysDark = fade.mFadeActionType != Fade::InOut;
        mIsPlaying = !staysDark; // So the callback may ask for the clearing.
        if (fade.mFadeOutCallBack) fade.mFadeOutCallBack();
        if (staysDark) {
            // If the callback has started a fade already, this does nothing.
            PlayNext();
            co_return co_await ShowSpinnerLater();
        }
        co_await Seconds(fade.mDelayTillEnd);
    }
    co_await PlayHalf(Fade::In, fade.mDuration, fade.mStartDelay);
    // State and lock are released before the callback, so that a fade it asks for can start at
    // once.
    mState = Fade::None;
    mIsPlaying = false;
    if (fade.mFadeInCallBack) fade.mFadeInCallBack();
    PlayNext();
}

Routine FadeAction::ShowSpinnerLater() {
    constexpr float kPatienceSeconds = 0.8f;
    constexpr float kComingSeconds = 0.3f;
    co_await Seconds(kPatienceSeconds, Time::Real);
    // During the wait a clearing may have begun or ended; the spinner comes only if the screen
    // still rests in the dark.
    if (!mSpinner || mIsPlaying || mState != Fade::Out) co_return;
    mSpinner->SetAlpha(0);
    mSpinner->Object().SetActive(true);
    BeginTweener<AlphaTweener>(mSpinner->Object(), kComingSeconds, 1);
}

void FadeAction::StopOutFade(float time, std::function<void()> stopOutCallBack) {
    // Ends the running fade without its callbacks. The waiting ones stay queued, and follow after
    // `ClearAndTell`.
    StopAllRoutines();
    mIsPlaying = Object().IsActive();
    StartRoutine(ClearAndTell(time, std::move(stopOutCallBack)));
}

Routine FadeAction::ClearAndTell(float time, std::function<void()> callback) {
    co_await PlayHalf(Fade::In, time, 0);
    mState = Fade::None;
    mIsPlaying = false;
    if (callback) callback();
    PlayNext();
}

Routine FadeAction::PlayHalf(Fade half, float duration, float startDelay, float darkness) {
    mState = half;
    if (startDelay > 0) co_await Seconds(startDelay, Time::Real);
    // Read after the delay, so that the fade starts from the alpha of that moment. Without a
    // widget the ticks still pass, and the callbacks come at their usual time.
    const float from = mSpriteFade ? mSpriteFade->GetColor().a : 0;
    // At least one tick: a duration of 0 reaches its target on the next frame, with a share of
    // 1/1.
    const long ticks = std::max(std::lround(duration * kTicksPerSecond), 1L);
    for (long tick = 1; tick <= ticks; ++tick) {
        co_await NextFrame();
        if (mSpriteFade)
            mSpriteFade->SetAlpha(std::lerp(from, darkness, static_cast<float>(tick) / static_cast<float>(ticks)));
    }
    if (half == Fade::In && mSpinner) mSpinner->Object().SetActive(false);
}

// Back to clear and idle, with the waiting fades dropped and their callbacks not called. Were
// `mIsPlaying` left on, `PlayNext` would refuse every fade after the next activation.
void FadeAction::OnDeactivated() {
    mIsPlaying = false;
    mState = Fade::None;
    mWaiting.clear();
    if (mSpriteFade) mSpriteFade->SetAlpha(0);
    if (mSpinner) mSpinner->Object().SetActive(false);
}

} // namespace game
