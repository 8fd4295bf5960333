/*
 * Passes each fade on to the window's FadeAction and wraps the fade-in callback so that the window
 * closes once nothing plays or waits any more.
 */
#include "game/ui/windows/UIWindowFade.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIWindowFade) {
    FIELD(mFade);
}

void UIWindowFade::SetInfo(const IUIInfoData& data) {
    if (!data && !IsFadeStateEnd(Fade::None)) return; // A fade in progress is left alone.
    const auto* record = data.As<UIWindowFadeData>();
    if (!record) return Close();
    UIBaseWindow::SetInfo(data);

    UIWindowFadeData fade = *record;
    fade.mFadeInCallBack = [this, callback = std::move(fade.mFadeInCallBack)] {
        if (callback) callback(); // It may remove this window.
        if (mFade && !mFade->IsPlaying() && !mFade->HasWaitingFades()) Close();
    };
    // Without a FadeAction nothing can play, so the window closes and only the fade-out callback
    // runs.
    if (mFade) return mFade->Play(std::move(fade));
    Close();
    if (fade.mFadeOutCallBack) fade.mFadeOutCallBack();
}

} // namespace game
