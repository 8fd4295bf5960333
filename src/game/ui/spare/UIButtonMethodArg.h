#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// A number on a button, for a listener that looks at `Button::Current`. A template's call can carry its own.
class UIButtonMethodArg : public Component {
    COMPONENT(UIButtonMethodArg, Component);

public:
    int mInt = 0;
};

} // namespace game
