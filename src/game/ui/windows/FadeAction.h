#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/ui/windows/UIFade.h"

#include <deque>

namespace engine {
class Widget;
}

namespace game {

struct UIWindowFadeData {
    Fade mFadeActionType = Fade::None;
    float mDuration = 0; ///< Of each half.
    float mStartDelay = 0;
    float mDelayTillEnd = 0;
    std::function<void()> mFadeOutCallBack; ///< When it is dark.
    std::function<void()> mFadeInCallBack;  ///< When it is clear again.
    float mDarkness = 1;                    ///< The widget's alpha between the two halves.
};

/// Plays fades on the alpha of a widget, one after the other. UIFade.h has the rules.
class FadeAction : public Component {
    COMPONENT(FadeAction, Component);

public:
    void Play(UIWindowFadeData fade);
    /// Breaks the running fade off and clears from the present darkness.
    void StopOutFade(float time, std::function<void()> stopOutCallBack);

    bool IsPlaying() const { return mIsPlaying; }
    bool HasWaitingFades() const { return !mWaiting.empty(); }
    bool IsFadeState(Fade state) const { return mState == state; }

private:
    void OnDeactivated() override;

    void PlayNext();
    Routine Run(UIWindowFadeData fade);
    Routine ShowSpinnerLater();
    Routine ClearAndTell(float time, std::function<void()> callback);
    Routine PlayHalf(Fade half, float duration, float startDelay, float darkness = 0);

    Link<Widget> mSpriteFade;
    Link<Widget> mSpinner; ///< Lies on the other, and comes to who has to wait in the dark.

    bool mIsPlaying = false;
    Fade mState = Fade::None;
    std::deque<UIWindowFadeData> mWaiting;
};

} // namespace game
