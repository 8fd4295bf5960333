/*
 * Shows the service of the current identity and passes its callback on to UIAccountLoadLinkPopup
 * when the player wants another one.
 */
#include "game/account/link/UIAccountLoadSavePopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Picture.h"
#include "game/account/link/UIAccountLoadLinkPopup.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIAccountLoadSavePopup) {
    FIELD(mCurrentAuthIcon);
    OPERATION(OnChangeAccountClick);
}

UIAccountLoadSavePopup* UIAccountLoadSavePopup::Open(SignInCallback callback) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadSavePopup>();
    if (!popup) return nullptr;
    popup->BeginStep(std::move(callback));
    ShowIcon(popup->mCurrentAuthIcon, CurrentLoginType());
    return popup;
}

void UIAccountLoadSavePopup::OnChangeAccountClick() {
    // The callback is taken out before Close. Otherwise Close would report CANCELED to it while
    // the next step is still to answer.
    UIAccountLoadLinkPopup::Open(TakeCallback());
    Close();
}

} // namespace game
