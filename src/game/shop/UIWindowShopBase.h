#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/ShopBodies.h"
#include "game/tables/RowRef.h"
#include "game/ui/windows/UIWindowCache.h"

#include <span>

namespace game {

class UIShopItemBase;
enum class AdApiType;
struct ShopTable;

/// What has become of a purchase with money.
using StoreAnswer = RSCallBackData<RSBShopBuyPacketBody>;

/// What every window that sells offers is.
class UIWindowShopBase : public UIWindowCache {
    COMPONENT(UIWindowShopBase, UIWindowCache);

protected:
    /// A tap on its price then leads to `OnBuytem`, or for an advertisement's offer to `OnBuytemByAd`.
    void ShowOffer(UIShopItemBase& view, const RowRef<ShopTable>& offer);
    /// One for each view, as far as both go. Views that are left over are hidden.
    void ShowOffers(std::span<const Link<UIShopItemBase>> views, const RowList<ShopTable>& offers);

    /// Checks price and limit. Then the buy popup asks, unless an advertisement has paid already.
    virtual void OnBuytem(const RowRef<ShopTable>& offer);
    /// A window that has such offers shows the advertisement here, by `BuyAfterAd`.
    virtual void OnBuytemByAd(const RowRef<ShopTable>& offer) { OnBuytem(offer); }
    void BuyAfterAd(AdApiType type, const RowRef<ShopTable>& offer);

    /// Unix seconds when what it sells for money is over, however late it was bought; 0 for goods that stay.
    virtual int64_t GoodsEnd() const { return 0; }
    /// After a purchase that needed no store.
    virtual void ShopBuySuccessCallBack() {}
    /// After the server's answer to a purchase with money: refreshes, and explains a refusal. Whoever overrides it
    /// calls this one.
    virtual void ShopGoodsBuyCallback(const StoreAnswer& answer);
    /// Shows the offers anew.
    virtual void Refresh() {}

private:
    void BuyWithMoney(const RowRef<ShopTable>& offer);
    void ConnectToStore();
};

} // namespace game
