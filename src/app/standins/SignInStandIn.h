#pragma once

#include "game/account/AuthProvider.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class Picture;
class TextField;
} // namespace engine

namespace game {

/// A desktop has no sign-in service. In this dialog the player signs in under any name, cancels, or lets it fail.
class UISignInStandIn : public UIBasePopup {
    COMPONENT(UISignInStandIn, UIBasePopup);

public:
    /// From now on it answers for all `SignInServices`.
    static void Install();
    static void Open(LoginType service, SignInServices::AnswerCallback onAnswer);

    void Close() override { Answer({.cancelled = true}); }
    void OnCreated() override;

private:
    std::string Name() const;
    void SignIn();
    void Fail() { Answer({}); }
    void Answer(const SignInServices::Answer& answer);

    Link<Picture> mServiceIcon;
    Link<TextField> mName;
    Link<Button> mSignIn;
    LoginType mService = LoginType::None;
    SignInServices::AnswerCallback mOnAnswer;
};

} // namespace game
