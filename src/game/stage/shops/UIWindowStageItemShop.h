#pragma once

#include "game/stage/shops/HelperShop.h"

namespace game {

/// Sells a helper inside a stage, which stands still meanwhile.
class UIWindowStageItemShop : public HelperShop {
    COMPONENT(UIWindowStageItemShop, HelperShop);
};

} // namespace game
