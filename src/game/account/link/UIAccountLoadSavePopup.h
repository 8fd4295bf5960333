#pragma once

#include "game/account/link/UIAccountStepPopup.h"

namespace game {

/// Tells a player with a social identity that the account is linked, and offers to sign in with another.
class UIAccountLoadSavePopup : public UIAccountStepPopup {
    COMPONENT(UIAccountLoadSavePopup, UIAccountStepPopup);

public:
    static UIAccountLoadSavePopup* Open(SignInCallback callback);

private:
    void OnChangeAccountClick();

    Link<Picture> mCurrentAuthIcon;
};

} // namespace game
