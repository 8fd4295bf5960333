#pragma once

#include "game/account/link/UIAccountStepPopup.h"

namespace game {

/// The services to sign in with. It reports the identity that the player has signed in with.
class UIAccountLoadLinkPopup : public UIAccountStepPopup {
    COMPONENT(UIAccountLoadLinkPopup, UIAccountStepPopup);

public:
    static UIAccountLoadLinkPopup* Open(SignInCallback selectCallBack);

private:
    void OnFacebookButtonClick();
    void OnGooglePlayButtonClick() { OnButtonClick(LoginType::GooglePlay); }
    void OnButtonClick(LoginType linkType);
};

} // namespace game
