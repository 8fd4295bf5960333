/*
 * Turns each kind of fade into a record for a single UIWindowFade, which carries it out. Request
 * passes the record to the window if it is shown and opens it otherwise. The two queries also look
 * at an inactive window, so the outcome of a fade can still be read from it.
 */
#include "game/ui/windows/UIFade.h"

#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowFade.h"

namespace game::UIFade {
namespace {

UIWindowFade* FindWindow(Inactive inactive) {
    return UIManager::Instance()->FindUIWindow<UIWindowFade>(inactive);
}

void Request(const UIWindowFadeData& fade) {
    if (UIWindowFade* shown = FindWindow(Inactive::Skip)) return shown->SetInfo(fade);
    // Set through a reference and read right after the call, so it counts only if the success
    // callback runs within OpenModalWindow. Otherwise the caller's callback runs here, and whoever
    // waits for the dark is not left hanging.
    bool opened = false;
    UIManager::Instance()->OpenModalWindow<UIWindowFade>(fade, {.successCallback = [&opened] { opened = true; }});
    if (!opened && fade.mFadeOutCallBack) fade.mFadeOutCallBack();
}

} // namespace

void FadeOut(std::function<void()> fadeOutCallBack, float duration, float startDelay) {
    Request({Fade::Out, duration, startDelay, 0, std::move(fadeOutCallBack)});
}

void Hold(std::function<void()> fadeOutCallBack, float duration) {
    Request({.mFadeActionType = Fade::Out,
             .mDuration = duration,
             .mFadeOutCallBack = std::move(fadeOutCallBack),
             .mDarkness = 0});
}

void FadeIn(float duration, float delayTillEnd) {
    Request({Fade::In, duration, 0, delayTillEnd});
}

void FadeInOut(std::function<void()> fadeOutCallBack, float duration, float startDelay, float delayTillEnd) {
    Request({Fade::InOut, duration, startDelay, delayTillEnd, std::move(fadeOutCallBack)});
}

bool FeadIsPlaying() {
    const UIWindowFade* window = FindWindow(Inactive::Include);
    // Without a window this gives true and IsFadeStateEnd gives false, so both say that no fade
    // has ended.
    return !window || !window->isFadePlayEnd();
}

bool IsFadeStateEnd(Fade state) {
    const UIWindowFade* window = FindWindow(Inactive::Include);
    return window && window->IsFadeStateEnd(state);
}

} // namespace game::UIFade
