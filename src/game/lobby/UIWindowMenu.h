#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Picture;
}

namespace game {

class UICustomBadgeButton;
class UICustomToggleObject;

/// The ways to what is needed less often: daily gift, profile, cleared stages, notices, news and options.
class UIWindowMenu : public UIBasePopup {
    COMPONENT(UIWindowMenu, UIBasePopup);

public:
    /// Whether one of its entries has a badge; so then has the button that opens it.
    static bool HasNews();

    void SetInfo(const IUIInfoData& data) override;

    void OnCreated() override;

    void UpdateProfileImage();

private:
    void UpdateBadges();

    void OnAttendanceClick();
    void OnSettingClick();
    void OnClickBoard();
    void OnClickFaceBook();
    void OnClickMyProfile();
    void OnClickReplayStage();

    Link<UICustomBadgeButton> mAttendButton;
    Link<UICustomBadgeButton> mProfileButton;
    Link<Picture> mProfileImage;
    Link<UICustomToggleObject> mLevelToggleObj; ///< Off shows the locks on what lies behind the progress gate.
};

} // namespace game
