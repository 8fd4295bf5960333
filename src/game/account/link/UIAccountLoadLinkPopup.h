#pragma once

#include "game/account/link/UIAccountStepPopup.h"

namespace engine {
class Grid;
}

namespace game {

/// The services to sign in with, but for the one in use. It reports the identity that the player has signed in with.
class UIAccountLoadLinkPopup : public UIAccountStepPopup {
    COMPONENT(UIAccountLoadLinkPopup, UIAccountStepPopup);

public:
    static UIAccountLoadLinkPopup* Open(SignInCallback selectCallBack);

private:
    void OnFacebookButtonClick();
    void OnGooglePlayButtonClick() { OnButtonClick(LoginType::GooglePlay); }
    void OnButtonClick(LoginType linkType);

    Link<Grid> mButtonGroup;
    Link<SceneObject> mFacebookButton;
    Link<SceneObject> mGooglePlayButton;
};

} // namespace game
