#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// Tells how medals are earned. Only its buttons close it.
class UIGetMedalExplainPopup : public UIBaseWindow {
    COMPONENT(UIGetMedalExplainPopup, UIBaseWindow);

public:
    bool OnKeyEscapeExcute() override { return true; }
    bool IsKeyEscapeExcute() const override { return true; }
};

} // namespace game
