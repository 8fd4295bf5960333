#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIGuildNameField;
class PriceTag;

/// Gives the guild that the player leads another name, for a price. It closes by itself once they lead none.
class UIGuildNameChangePopup : public UIBasePopup {
    COMPONENT(UIGuildNameChangePopup, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnGuildChange();
    void OnButtonChangeName();

    Link<UIGuildNameField> mInputGuildName;
    Link<PriceTag> mPrice;
};

} // namespace game
