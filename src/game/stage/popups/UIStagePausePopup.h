#pragma once

#include "game/stage/popups/TimeStoppingPopup.h"

namespace engine {
class Toggle;
}

namespace game {

/// The stage's menu. The callback of `OpenPopup` runs when it closes.
class UIStagePausePopup : public TimeStoppingPopup {
    COMPONENT(UIStagePausePopup, TimeStoppingPopup);

public:
    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;

private:
    void OnClickContinueEvent();
    void OnClickRetryEvent();
    void OnClickQuitEvent();
    void OnEffectSound();
    void OnBGMSound();
    void OnVibration();
    void OnHelpClik();

    Routine CloseNextFrame();
    Routine RetryOnceWarningHasGone();
    void StageRestart();
    void Quit();

    Link<Toggle> mSound;
    Link<Toggle> mMusic;
    Link<Toggle> mVibrate;
    Link<SceneObject> mHeart; ///< The price of another try. Leaving costs no more than this one did.

    bool mHasChosen = false; ///< Of resuming, retrying and quitting, only the first counts.
};

} // namespace game
