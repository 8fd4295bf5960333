#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window whose closing has the save written.
class UIWindowCache : public UIBaseWindow {
    COMPONENT(UIWindowCache, UIBaseWindow);

public:
    void Close() override;
};

} // namespace game
