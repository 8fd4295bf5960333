#pragma once

#include "game/ui/windows/UIBase.h"
#include "game/ui/windows/WindowLayers.h"

namespace game {

/// The base for a display that lies on a layer of the windows without being one.
class UIBaseHUD : public UIBase {
    COMPONENT(UIBaseHUD, UIBase); // Fields: mCurrentLayer.

protected:
    SortingLayerType mCurrentLayer = SortingLayerType::Default;
};

} // namespace game
