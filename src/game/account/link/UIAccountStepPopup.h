#pragma once

#include "game/account/AuthProvider.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Picture;
}

namespace game {

/// A step of linking or switching an account. It reports once; closing it before that reports `CANCELED`.
class UIAccountStepPopup : public UIBasePopup {
    COMPONENT(UIAccountStepPopup, UIBasePopup);

public:
    void Close() override;

protected:
    void BeginStep(SignInCallback callback);
    void BeginStep(AuthCallback callback);
    /// For handing the report on to the next step.
    SignInCallback TakeCallback() { return std::exchange(mCallback, {}); }
    /// Closes it too.
    void Report(AuthErrorCode code, const AuthUserInfo& user = {});
    /// Shows the busy indicator until `Report`. Meanwhile it can't be closed, since the answer may change the account.
    void WaitForServer();
    bool IsWaiting() const { return mIsWaiting; }

    static void ShowIcon(Ref<Picture> icon, LoginType type);
    /// `DeviceID` when there is no identity.
    static LoginType CurrentLoginType();

private:
    SignInCallback mCallback;
    bool mIsWaiting = false;
};

/// "Stage 12"
std::string StageOfAccountText(int stage);

} // namespace game
