#pragma once

#include "game/social/guild/found/UIGuildForm.h"

namespace game {

class UIGuildNameField;
class PriceTag;

/// Founds a guild. It closes by itself once the player has one.
class UIGuildCreatePopup : public UIGuildForm {
    COMPONENT(UIGuildCreatePopup, UIGuildForm);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnGuildChange();
    void OnButtonCreateGuild();

    Link<UIGuildNameField> mInputGuildName;
    Link<PriceTag> mPrice;
};

} // namespace game
