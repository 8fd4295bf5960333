#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// The player's avatar, nickname and id, and the ways to change the first two.
class UIWindowMyProfile : public UIBasePopup {
    COMPONENT(UIWindowMyProfile, UIBasePopup);

public:
    static void ShowChosenAvatar(Picture& picture);

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

    /// Shows the id and the chosen avatar.
    void UpdateProfile();

private:
    void UpdateNickName();
    void OnClickCharacter();
    void OnChangeNickName();

    Link<Picture> mSpriteProfile;
    Link<Label> mLabelNickName;
    Link<Label> mUserID;
    Link<SceneObject> mNickNameBadge;
};

} // namespace game
