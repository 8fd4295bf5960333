/*
 * Opens the log-out question and runs the caller's callback once, after the popup has closed, if
 * the player confirms.
 */
#include "game/account/spare/UILogOutPopup.h"

#include "engine/core/Describe.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UILogOutPopup) {
    OPERATION(OnClickConfirm);
}

UILogOutPopup* UILogOutPopup::Open(Callback logOutCallBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UILogOutPopup>();
    if (popup) popup->mLogOutCallBack = std::move(logOutCallBack);
    return popup;
}

void UILogOutPopup::OnClickConfirm() {
    // Emptying the member first makes a second click harmless to the caller.
    const Callback callback = std::exchange(mLogOutCallBack, {});
    Close();
    if (callback) callback();
}

} // namespace game
