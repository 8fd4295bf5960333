#pragma once

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIWindowCache.h"

namespace game {

struct ShopTable;

/// What every window that sells offers is. The back key closes it.
class UIWindowShopBase : public UIWindowCache {
    COMPONENT(UIWindowShopBase, UIWindowCache);

public:
    virtual void OnBuytem(const RowRef<ShopTable>& offer);
};

} // namespace game
