#pragma once

#include "game/shop/UIWindowShopBase.h"
#include "game/tables/rows/ShopRows.h"

namespace engine {
class Label;
}

namespace game {

struct ItemTable;

/// A small shop that sells one helper. A tap on a price buys at once, and the shop closes after one purchase.
class HelperShop : public UIWindowShopBase {
    COMPONENT(HelperShop, UIWindowShopBase);

public:
    /// Right after the opening. `onBought` runs once the reward popup has gone.
    void Init(const ItemTable& helper, Callback onBought);

protected:
    /// The offers of the helper's tab.
    const RowList<ShopTable>& Offers() const;
    /// Whether a timed offer is sold without asking the server for its time.
    virtual bool TrustsItsClock() const { return false; }
    /// The reward popup has begun to close.
    virtual void OnRewardTaken() {}

private:
    void OnBuytem(const RowRef<ShopTable>& offer) override;
    void OnBuytemByAd(const RowRef<ShopTable>& offer) override;
    void SendShopBuyMessage(const ShopTable& offer);
    void OnSuccessClose();

    Link<Label> mLabelTitle;
    Link<Label> mLabelDesc;

    ShopTabTalbeType mTabType = ShopTabTalbeType::None;
    Callback mSuccesBuyCallBack;
    bool mWaitsForServerTime = false;
};

} // namespace game
