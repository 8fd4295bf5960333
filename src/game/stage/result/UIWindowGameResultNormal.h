#pragma once

#include "game/stage/commands/UIGameReultData.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// Celebrates a won stage with its stars and rewards, and leads on: to the next stage, the same one, or home.
class UIWindowGameResultNormal : public UIBaseWindow {
    COMPONENT(UIWindowGameResultNormal, UIBaseWindow);

public:
    using Data = UIGameReultData;
};

} // namespace game
