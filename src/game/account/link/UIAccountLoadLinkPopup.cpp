/*
 * Lets the player pick a service, signs in with it and reports the resulting identity and code to
 * the callback given to Open. While a sign-in runs, further clicks are ignored and the window
 * can't be closed. The waiting and the reporting are those of UIAccountStepPopup.
 */
#include "game/account/link/UIAccountLoadLinkPopup.h"

#include "engine/core/Describe.h"
#include "game/account/link/AccountLink.h"
#include "game/frame/SystemManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

DESCRIBE(UIAccountLoadLinkPopup) {
    OPERATION(OnFacebookButtonClick);
    OPERATION(OnGooglePlayButtonClick);
}

UIAccountLoadLinkPopup* UIAccountLoadLinkPopup::Open(SignInCallback selectCallBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadLinkPopup>();
    if (popup) popup->BeginStep(std::move(selectCallBack));
    return popup;
}

void UIAccountLoadLinkPopup::OnFacebookButtonClick() {
    // Facebook needs either its installed app or a browser that isn't a legacy one. With neither,
    // a dialog says so and this step stays open.
    if (SystemManager::IsFacebookInstalled() || !SystemManager::IsLegacyBrowser()) OnButtonClick(LoginType::Facebook);
    else UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::BrowserTooOld);
}

void UIAccountLoadLinkPopup::OnButtonClick(LoginType linkType) {
    if (IsWaiting()) return;
    WaitForServer();
    AccountLink::OnSignInAuth(linkType, [self = Ref(this)](const AuthUserInfo& user, AuthErrorCode code) {
        // The answer may come after the window is gone; then nothing is reported.
        if (self) self->Report(code, user);
    });
}

} // namespace game
