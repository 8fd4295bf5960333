#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIGuildNameField;
class UIGuildPrice;

/// Gives the player's guild another name, for a price.
class UIGuildNameChangePopup : public UIBasePopup {
    COMPONENT(UIGuildNameChangePopup, UIBasePopup);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnButtonChangeName();

    Link<UIGuildNameField> mInputGuildName;
    Link<UIGuildPrice> mPrice;
};

} // namespace game
