#pragma once

#include "game/stage/shops/HelperShop.h"

namespace game {

/// Sells a helper before a stage.
class UIWindowStageReadyShop : public HelperShop {
    COMPONENT(UIWindowStageReadyShop, HelperShop);
};

} // namespace game
