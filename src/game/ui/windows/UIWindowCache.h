#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window that the back key closes, and whose closing has the save written.
class UIWindowCache : public UIBaseWindow {
    COMPONENT(UIWindowCache, UIBaseWindow);

public:
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
};

} // namespace game
