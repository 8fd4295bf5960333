/*
 * Shows the present account beside the identity that it would be linked to, and asks the server
 * for the link on a click. Open starts the step, stores the new identity and then fills in the
 * labels and icons. The server's answer closes the window and goes to the callback, whether it is
 * a success or a failure.
 */
#include "game/account/link/UIAccountLoadRelinkPopup.h"

#include "engine/core/Describe.h"
#include "game/account/link/AccountLink.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIAccountLoadRelinkPopup) {
    FIELD(mCurrentAuthIcon);
    FIELD(mChangeAuthIcon);
    FIELD(mUserNameLabel);
    FIELD(mUserLevelLabel);
    OPERATION(OnLinkClick);
}

UIAccountLoadRelinkPopup* UIAccountLoadRelinkPopup::Open(const AuthUserInfo& changeAuthUser, AuthCallback callback) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadRelinkPopup>();
    if (!popup) return nullptr;
    popup->BeginStep(std::move(callback));
    popup->mChangeAuthUser = changeAuthUser;
    // Comes after the identity is stored, since the second icon is chosen by its type.
    popup->SetAccountInfo();
    return popup;
}

void UIAccountLoadRelinkPopup::SetAccountInfo() {
    const CachingManager& save = *CachingManager::Instance();
    // A player without a name gets no name label; the stage is shown in either case.
    mUserNameLabel->Object().SetActive(!save.GetUserName().empty());
    SetText(mUserNameLabel, save.GetUserName());
    SetText(mUserLevelLabel, StageOfAccountText(save.GameCache().stageCache.Lv()));
    ShowIcon(mCurrentAuthIcon, CurrentLoginType());
    ShowIcon(mChangeAuthIcon, mChangeAuthUser.authType);
}

void UIAccountLoadRelinkPopup::OnLinkClick() {
    if (IsWaiting()) return;
    // From here Close does nothing until Report, so the player can't cancel a link that the server
    // may already have made.
    WaitForServer();
    AccountLink::RequestAccountLink(mChangeAuthUser, [self = Ref(this)](AuthErrorCode code) {
        if (self) self->Report(code);
    });
}

} // namespace game
