#pragma once

#include "game/account/AuthErrorCode.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Button;
class Label;
class Panel;
class Picture;
} // namespace engine

namespace game {

struct WindowText;

/// The screen of the login scene. `play` logs in and goes on to the patch scene, without a server too.
class UIWindowLogin : public UIBaseWindow {
    COMPONENT(UIWindowLogin, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    void OnTopUI() override;

private:
    void FadeControls(float seconds, float alpha);
    void UpdateAccountLinkButton();
    void OnAccountLoginClick();
    void OnLoginEnded(AuthErrorCode code);
    void OnConnectRetryClick();
    void OfferOfflinePlay(const WindowText& description);
    void OnChangeNextScene();
    void OnAccountLinkClick();
    void OnLinkEnded(AuthErrorCode code);

    Link<Panel> mControls; ///< All but the picture.
    Link<Label> mVersionLabel;
    Link<Button> mAuthLinkButton;
    Link<SceneObject> mAuthUnlinkButton;
    Link<Picture> mAuthLinkIcon;
    Link<Label> mAuthLinkName; ///< For whoever has lost the note of it. Shown nowhere else.
    Link<SceneObject> mAccountConnectObject;
    bool mLoginButtonLock = false;
};

} // namespace game
