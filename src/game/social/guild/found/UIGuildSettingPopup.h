#pragma once

#include "game/social/guild/found/UIGuildForm.h"

namespace game {

/// Where the leader changes the player's guild. It closes by itself if the guild is gone.
class UIGuildSettingPopup : public UIGuildForm {
    COMPONENT(UIGuildSettingPopup, UIGuildForm);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnGuildChange();
    void OnButtonChangeSetting();
    void OnButtonChangeName();

    Link<Label> mLabelGuildName;
};

} // namespace game
