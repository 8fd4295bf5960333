#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class ToggleGroup;
}

namespace game {

class UICustomLabel;

/// Five pages that explain the town. It opens on the one that it showed last.
class UIWindowHelp : public UIBasePopup {
    COMPONENT(UIWindowHelp, UIBasePopup);

public:
    enum class HelpTab { NONE, VERIROD, STAR, GOLD, HOUSE_FOOD, DEBUFF };

    void TabChange(HelpTab tab);

private:
    void ShowTitle(int page);

    Link<ToggleGroup> mTabs;
    Link<UICustomLabel> mTitle;
};

} // namespace game
