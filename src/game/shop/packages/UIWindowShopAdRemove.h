#pragma once

#include "game/shop/UIWindowShopBase.h"

namespace game {

/// Sells a time without advertisements.
class UIWindowShopAdRemove : public UIWindowShopBase {
    COMPONENT(UIWindowShopAdRemove, UIWindowShopBase);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnBuytem(const RowRef<ShopTable>& offer) override;
    void ShopBuySuccessCallBack() override;
    void ShopGoodsBuyCallback(const StoreAnswer& answer) override;
    void Refresh() override;

    /// Offers beyond these are not shown.
    std::vector<Link<UIShopItemBase>> mItemHelper;
};

} // namespace game
