#pragma once

#include "game/social/guild/found/UIGuildForm.h"

namespace game {

/// Where the player changes the guild that they lead. It closes by itself once they lead none.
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
