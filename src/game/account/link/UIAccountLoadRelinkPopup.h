#pragma once

#include "game/account/link/UIAccountStepPopup.h"

namespace engine {
class Label;
}

namespace game {

/// Asks whether an account that is linked already shall be linked to another identity, which nobody holds.
class UIAccountLoadRelinkPopup : public UIAccountStepPopup {
    COMPONENT(UIAccountLoadRelinkPopup, UIAccountStepPopup);

public:
    static UIAccountLoadRelinkPopup* Open(const AuthUserInfo& changeAuthUser, AuthCallback callback);

private:
    void SetAccountInfo();
    void OnLinkClick();

    Link<Picture> mCurrentAuthIcon;
    Link<Picture> mChangeAuthIcon;
    Link<Label> mUserNameLabel;
    Link<Label> mUserLevelLabel;
    AuthUserInfo mChangeAuthUser;
};

} // namespace game
