#pragma once

#include "engine/ui/Toggle.h"
#include "game/frame/Game.h"

#include <span>

namespace game {

struct TargetWidget {
    Link<Widget> mWidget;
    Color mDefaultColor = kWhite;
    Color mActiveColor{0, 0, 0, 1};

    DESCRIBED(TargetWidget);
};

/// Recolours widgets when code tells it to. A tap does nothing.
class UICustomToggle : public Toggle {
    COMPONENT(UICustomToggle, Toggle); // Fields: mGlobalColor, mWidgetList. Operations: Set.

public:
    void Set(bool state);
    /// From now on these go between their present colours and `mGlobalColor`.
    void ReplaceWidget(std::span<Widget* const> widgets);
    void Click() override {}

private:
    Color mGlobalColor;
    std::vector<TargetWidget> mWidgetList;
};

} // namespace game
