#pragma once

#include "game/shop/UIWindowShopBase.h"

namespace game {

struct ItemTable;

/// A small shop that sells one helper.
class HelperShop : public UIWindowShopBase {
    COMPONENT(HelperShop, UIWindowShopBase);

public:
    /// Right after the opening. `onBought` runs once the reward popup has gone; the shop then closes.
    void Init(const ItemTable& helper, Callback onBought);
};

} // namespace game
