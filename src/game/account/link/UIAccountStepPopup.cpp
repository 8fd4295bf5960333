/*
 * Gives the steps of account linking one common life: BeginStep stores a callback, WaitForServer
 * blocks closing, and Report ends the step. The callback is emptied as it is taken, so it hears of
 * one result at most. A step that hands it on with TakeCallback can then close without a report.
 */
#include "game/account/link/UIAccountStepPopup.h"

#include "engine/core/Describe.h"
#include "game/account/GameAccountManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {

DESCRIBE(UIAccountStepPopup) {}

void UIAccountStepPopup::BeginStep(SignInCallback callback) {
    mCallback = std::move(callback);
    mIsWaiting = false;
}

void UIAccountStepPopup::BeginStep(AuthCallback callback) {
    // Wraps a callback that wants the code alone, so that both kinds are stored and reported in
    // the same way.
    BeginStep([callback = std::move(callback)](const AuthUserInfo&, AuthErrorCode code) {
        if (callback) callback(code);
    });
}

void UIAccountStepPopup::Close() {
    if (!mIsWaiting) Report(AuthErrorCode::CANCELED);
}

void UIAccountStepPopup::Report(AuthErrorCode code, const AuthUserInfo& user) {
    // The indicator is switched off only if this step has switched it on.
    if (std::exchange(mIsWaiting, false)) UIIndicator::SetIndicator(false);
    const SignInCallback callback = TakeCallback();
    // The base class closes the window here, since this class's own Close would call Report again
    // without end. The callback runs last, when the window is closed, and may open the next one.
    UIBasePopup::Close();
    if (callback) callback(user, code);
}

void UIAccountStepPopup::WaitForServer() {
    mIsWaiting = true;
    UIIndicator::SetIndicator(true);
}

void UIAccountStepPopup::ShowIcon(Ref<Picture> icon, LoginType type) {
    SetSprite(icon, AuthProvider::GetAuthPlatformIconName(type));
}

LoginType UIAccountStepPopup::CurrentLoginType() {
    const AuthUserInfo* current = GameAccountManager::Instance()->CurrentAuthUser();
    return current ? current->authType : LoginType::DeviceID;
}

std::string StageOfAccountText(int stage) {
    return FilledText(TextId::StageOfAccount, UIUtils::GetCountComma(stage));
}

} // namespace game
