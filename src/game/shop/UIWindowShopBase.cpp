/*
 * Leads a tap on an offer to the right way of paying, for every window that derives from this
 * class. OnBuytem checks funds and limit, then splits: cash needs a session and a known store
 * price before the popup opens, a watched advertisement is settled at once, and other goods go
 * straight to the popup. Results come back through ShopBuySuccessCallBack or ShopGoodsBuyCallback,
 * which derived windows extend. Callbacks hold the window as a Ref and test it, because it may be
 * gone when they run.
 */
#include "game/shop/UIWindowShopBase.h"

#include "engine/core/Describe.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/ads/AdManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/ShopBuy.h"
#include "game/shop/ShopLogs.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/tables/TableStore.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

// A rejected receipt gets a dialog of its own with the code in its text; other codes share the
// common error popup.
void ExplainRefusal(ResponseError code) {
    if (code == ResponseError::INVALID_RECEIPT)
        UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, ErrorWords(TextId::PurchaseFailed, code));
    else UIUtils::WebErrPopup(code);
}

} // namespace

DESCRIBE(UIWindowShopBase) {}

void UIWindowShopBase::ShowOffer(UIShopItemBase& view, const RowRef<ShopTable>& offer) {
    // The view may show the offer's successor, so the way of paying is decided at the tap.
    const auto buy = [self = Ref(*this)](const RowRef<ShopTable>& shown) {
        if (!self) return;
        if (MoneyOf(*shown) == GoodsType::Advertisement) self->OnBuytemByAd(shown);
        else self->OnBuytem(shown);
    };
    const auto refresh = [self = Ref(*this)] {
        if (self) self->Refresh();
    };
    view.SetInfo(offer, buy, refresh);
}

void UIWindowShopBase::ShowOffers(std::span<const Link<UIShopItemBase>> views, const RowList<ShopTable>& offers) {
    // With three views and two offers, the first two are filled and the third is hidden. Offers
    // beyond the number of views aren't shown.
    for (size_t place = 0; place < views.size(); ++place) {
        views[place]->Object().SetActive(place < offers.size());
        if (place < offers.size()) ShowOffer(*views[place], offers[place]);
    }
}

void UIWindowShopBase::BuyAfterAd(AdApiType type, const RowRef<ShopTable>& offer) {
    // Who has watched it gets the goods, even if this window has gone by then.
    AdManager::Instance()->ShowRewardedAd(type, [self = Ref(*this), offer] {
        // Without a window the message is sent directly, so the goods are granted but no reward
        // flies and no callback runs.
        if (self) self->OnBuytem(offer);
        else Send(ShopBuyMsg{offer->index});
    });
}

void UIWindowShopBase::OnBuytem(const RowRef<ShopTable>& offer) {
    // The popup's settlement checks the funds again, but testing here spares the player a popup
    // for an offer out of reach.
    if (!UIUtils::GoodsCheck(MoneyOf(*offer), offer->price, WhenLacking::ShowDialog)) return;
    if (ShopLimitDayCheck(*offer)) {
        UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::OfferStillRunning);
        return;
    }

    if (MoneyOf(*offer) == GoodsType::Cash) return BuyWithMoney(offer);
    if (MoneyOf(*offer) == GoodsType::Advertisement) {
        // A refusal has already told the player why, so nothing more is shown. Otherwise this does
        // what the popup does for other goods: flight, callback and event.
        if (!Send(ShopBuyMsg{offer->index})) return;
        WaitingReward(offer->itemId, TotalOf(*offer)).FlyFrom(Object().WorldPosition());
        ShopBuySuccessCallBack();
        UIEvent::Invoke<EventGoodsChange>();
        return;
    }
    const auto onBought = [self = Ref(*this)] {
        if (self) self->ShopBuySuccessCallBack();
    };
    UIManager::Instance()->OpenModalWindow<UIShopBuyPopup>({.offer = offer, .onBought = onBought});
}

void UIWindowShopBase::BuyWithMoney(const RowRef<ShopTable>& offer) {
    // The whole step is repeated, not just its rest, so session and price are checked anew. A
    // window closed meanwhile lets the purchase lapse.
    const auto again = [self = Ref(*this), offer] {
        if (self && !self->IsClose()) self->BuyWithMoney(offer);
    };
    if (GameAccountManager::IsLogout() && !CheckSession(again)) return;
    GameAccountManager::Instance()->RequestLoginSession();

    // Without a price from the store the popup would have none to show. The dialog only offers to
    // connect; the purchase isn't resumed, and the player taps the offer again.
    if (!InAppPurchaseManager::Instance()->CanGetPrice(offer->index)) {
        const auto connect = [self = Ref(*this)](DialogButtonClickType click) {
            if (self && click == DialogButtonClickType::Confirm) self->ConnectToStore();
        };
        UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::StoreUnreachable,
                                   TextId::StoreUnreachableHint, connect);
        return;
    }
    const auto onAnswer = [self = Ref(*this)](const StoreAnswer& answer) {
        if (self) self->ShopGoodsBuyCallback(answer);
    };
    // Only this way passes on GoodsEnd, so the countdown appears for offers that cost money and
    // not for those paid with goods.
    UIManager::Instance()->OpenModalWindow<UIShopBuyPopup>(
        {.offer = offer, .onStoreAnswer = onAnswer, .goodsEnd = GoodsEnd()});
}

void UIWindowShopBase::ConnectToStore() {
    if (!WebManager::IsConnectServer()) {
        UINetworkErrorPopup::OpenModal();
        return;
    }
    InAppPurchaseManager::Instance()->Initialize([self = Ref(*this)](bool success) {
        // A failure is reported even if the window has gone, while a refresh needs the window.
        if (!success) UINetworkErrorPopup::OpenModal();
        else if (self) self->Refresh();
    });
}

void UIWindowShopBase::ShopGoodsBuyCallback(const StoreAnswer& answer) {
    // A refusal too may have used up a limit.
    Refresh();
    if (!answer.success) return ExplainRefusal(answer.code);
    // The body is read only after success; a refusal has returned before. The offer's index goes
    // along as the shop id, unlike in the settlement without a store, which passes the item.
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(answer.body->productId);
    if (offer) ShopGetItemLog(*offer, offer->index);
}

} // namespace game
