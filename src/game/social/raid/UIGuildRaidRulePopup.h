#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// Explains the raid.
class UIGuildRaidRulePopup : public UIBasePopup {
    COMPONENT(UIGuildRaidRulePopup, UIBasePopup);
};

} // namespace game
