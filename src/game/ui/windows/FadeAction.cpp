#include "game/ui/windows/FadeAction.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widget.h"

namespace game {

DESCRIBE(FadeAction) {
    FIELD(mSpriteFade);
}

void FadeAction::Play(UIWindowFadeData fade) {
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
        if (mSpriteFade) mSpriteFade->SetAlpha(1);
    } else {
        co_await PlayHalf(Fade::Out, fade.mDuration, fade.mStartDelay);
        const bool staysDark = fade.mFadeActionType != Fade::InOut;
        mIsPlaying = !staysDark; // So the callback may ask for the clearing.
        if (fade.mFadeOutCallBack) fade.mFadeOutCallBack();
        if (staysDark) co_return PlayNext();
        co_await Seconds(fade.mDelayTillEnd);
    }
    co_await PlayHalf(Fade::In, fade.mDuration, fade.mStartDelay);
    mState = Fade::None;
    mIsPlaying = false;
    if (fade.mFadeInCallBack) fade.mFadeInCallBack();
    PlayNext();
}

void FadeAction::StopOutFade(float time, std::function<void()> stopOutCallBack) {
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

Routine FadeAction::PlayHalf(Fade half, float duration, float startDelay) {
    mState = half;
    if (startDelay > 0) co_await Seconds(startDelay, Time::Real);
    const float from = mSpriteFade ? mSpriteFade->GetColor().a : 0;
    const float to = half == Fade::Out ? 1 : 0;
    const long ticks = std::max(std::lround(duration * kTicksPerSecond), 1L);
    for (long tick = 1; tick <= ticks; ++tick) {
        co_await NextFrame();
        if (mSpriteFade)
            mSpriteFade->SetAlpha(std::lerp(from, to, static_cast<float>(tick) / static_cast<float>(ticks)));
    }
}

void FadeAction::OnDeactivated() {
    mIsPlaying = false;
    mState = Fade::None;
    mWaiting.clear();
    if (mSpriteFade) mSpriteFade->SetAlpha(0);
}

} // namespace game
