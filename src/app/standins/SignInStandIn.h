#pragma once

#include "game/account/AuthProvider.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class AlphaTweener;
class Button;
class Picture;
class TextField;
} // namespace engine

namespace game {

/// There is no sign-in service yet. In this dialog the player signs in under a name, a drawn one or any other.
class UISignInStandIn : public UIBasePopup {
    COMPONENT(UISignInStandIn, UIBasePopup);

public:
    /// From now on it answers for all `SignInServices`.
    static void Install();
    static void Open(LoginType service, SignInServices::AnswerCallback onAnswer);

    void Close() override { Answer({.cancelled = true}); }
    void OnCreated() override;

private:
    void OnNameChange();
    void DrawName();
    void SignIn();
    void SignInAs(const std::string& name);
    void Answer(const SignInServices::Answer& answer);

    Link<Picture> mServiceIcon;
    Link<TextField> mName;
    Link<AlphaTweener> mSlip; ///< It waits, since a name that is still being typed has no slip yet.
    Link<Button> mSignIn;
    std::string mDrawn; ///< Since it was opened.
    LoginType mService = LoginType::None;
    SignInServices::AnswerCallback mOnAnswer;
};

} // namespace game
