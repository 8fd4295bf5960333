#pragma once

#include "game/social/guild/found/UIGuildForm.h"

namespace game {

class UIGuildNameField;
class UIGuildPrice;

/// Founds a guild.
class UIGuildCreatePopup : public UIGuildForm {
    COMPONENT(UIGuildCreatePopup, UIGuildForm);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnButtonCreateGuild();

    Link<UIGuildNameField> mInputGuildName;
    Link<UIGuildPrice> mPrice;
};

} // namespace game
