/*
 * Decides what the back key does. A click lock or a rewarded advertisement swallows it, and a
 * playing video is stopped by it. Otherwise it is offered to the windows, and if none takes it,
 * the player is asked whether to quit.
 */
#include "game/ui/windows/UIManager.h"

#include "game/assets/SoundManager.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

void UIManager::OnKeyEscapeExcute() {
    UIServices& services = UIServices::Current();
    if (UIUtils::GetClickLock()) return;
    if (services.IsVideoPlaying()) services.StopVideo();
    else if (!services.IsRewardedAdPlaying()) EscapeExcute();
}

void UIManager::EscapeExcute() {
    SoundManager::PlaySound(kClickSound);
    // The windows are asked first, so they get the key even while the quit dialog is locked.
    if (!IsEscapeExcute() && !mQuitDialogLocked) CallApplicationQuitDialog();
}

bool UIManager::IsEscapeExcute() {
    // One that is closing has had its answer. It only keeps the key from the window below, as it keeps taps.
    const auto takesKey = [](UIBaseWindow& window) {
        // The search itself delivers the key: a window that returns false from OnKeyEscapeExcute
        // lets it go on to the next.
        return window.IsClose() ? window.IsKeyEscapeExcute() : window.OnKeyEscapeExcute();
    };
    return FindTopUI(takesKey) != nullptr;
}

void UIManager::CallApplicationQuitDialog(Callback cancelCallBack) {
    auto answer = [cancelCallBack = std::move(cancelCallBack)](DialogButtonClickType click) {
        // Any answer but Confirm counts as a cancel, including the one from the edge button.
        if (click == DialogButtonClickType::Confirm) UIServices::Current().QuitGame();
        else if (cancelCallBack) cancelCallBack();
    };
    UIWindowDialogCommon::SystemMessageOpen(DialogButtonOptionType::EdgeAndButtonTwo, TextId::QuitQuestion,
                                            std::move(answer));
}

} // namespace game
