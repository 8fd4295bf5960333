#pragma once

#include "engine/core/Enum.h"
#include "game/frame/Game.h"

namespace game {

/// From back to front. Only windows on `Top` outlast a scene. When a window is opened, `None` means its home layer.
NAMED_ENUM(SortingLayerType, None = -1, Default, Back, Middle, Top);
/// The sorting order at which a group of windows begins within its layer. `None` means the window's home order.
NAMED_ENUM(LayerInOrderType, None = -1, Default = 1, Front = 900);

} // namespace game
