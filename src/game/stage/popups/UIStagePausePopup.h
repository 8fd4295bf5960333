#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// The stage's menu. Game time stands still while it is shown. The callback of `OpenPopup` runs when it closes.
class UIStagePausePopup : public UIBasePopup {
    COMPONENT(UIStagePausePopup, UIBasePopup);
};

} // namespace game
