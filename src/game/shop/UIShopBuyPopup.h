#pragma once

#include "game/shop/UIWindowShopBase.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class UIStandardItem;

struct UIShopBuyPopupData {
    RowRef<ShopTable> offer;
    /// For an offer that needs no store: runs once its goods are granted.
    std::function<void()> onBought;
    /// For an offer that costs money: hears the server's answer, even if the popup has been closed meanwhile.
    std::function<void(const StoreAnswer&)> onStoreAnswer;
    /// As `UIWindowShopBase::GoodsEnd` says. The popup tells how long that still is, and closes then.
    int64_t goodsEnd = 0;
};

/// Asks whether to buy an offer, and buys it. It stays open for another try unless the purchase comes to an end.
class UIShopBuyPopup : public UIBasePopup {
    COMPONENT(UIShopBuyPopup, UIBasePopup);

public:
    using Data = UIShopBuyPopupData;

    void SetInfo(const IUIInfoData& data) override;
    void Update() override;

private:
    /// Follows a purchase through its requests, during which the popup may be closed, or opened for another offer.
    struct Purchase : Data {
        Ref<UIShopBuyPopup> popup;
        int opening = 0;

        /// Null once it no longer asks about this purchase.
        UIShopBuyPopup* Popup() const;
    };

    void ShowPrice(const ShopTable& offer);
    void OnConfirmClick();

    void BuyWithGoods(const Purchase& purchase);
    void SendShopBuyMessage(const Purchase& purchase);

    static void BuyWithMoney(const Purchase& purchase);
    static void OnLimitChecked(const Purchase& purchase, ResponseError code);
    static void PurchaseInStore(const Purchase& purchase);
    static void ShopBuyCallback(const Purchase& purchase, const StoreAnswer& answer);

    Link<SceneObject> mTimeTag;
    Link<Label> mRemainTime;
    Link<UIStandardItem> mStandardItem;
    Link<Label> mDescription;
    Link<Picture> mPerchaseIcon;
    Link<Label> mPerchase;
    Link<SceneObject> mFreePerchase;
    Link<SceneObject> mSendMailLabel;

    /// A purchase is under way, from the tap to its end; further taps are ignored.
    bool mBuyButtonClick = false;
    int64_t mGoodsEnd = 0;
    int64_t mShownAt = 0;
};

} // namespace game
