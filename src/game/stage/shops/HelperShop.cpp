/*
 * Sells one helper through a shop window that closes after a purchase. Init sets the texts and the
 * tab, and the offers shown are those of that tab. A purchase for goods passes a check of the
 * player's means and, for some offers, a request for the server's time; one by advertisement
 * passes the offer's limit and cooldown. Once the purchase message is sent, the reward popup leads
 * to OnSuccessClose, which reports the purchase and closes the shop.
 */
#include "game/stage/shops/HelperShop.h"

#include "engine/core/Describe.h"
#include "game/ads/AdTypes.h"
#include "game/frame/UIEvent.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/OfferChecks.h"
#include "game/shop/ShopBuy.h"
#include "game/shop/items/Offers.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

/// An advertisement's offer sells a hidden twin of its helper, whose id tells the advertisements apart.
constexpr std::pair<int, AdApiType> kAdOfTwin[] = {
    {9000, AdApiType::ITEM_FIRE},      {9010, AdApiType::ITEM_RAINBOWCANDY}, {9020, AdApiType::ITEM_ADDTURN},
    {9500, AdApiType::ITEM_FISTCANDY}, {9510, AdApiType::ITEM_CROSSCANDY},   {9520, AdApiType::ITEM_BOMBCANDY},
};

} // namespace

DESCRIBE(HelperShop) {
    FIELD(mLabelTitle);
    FIELD(mLabelDesc);
}

void HelperShop::Init(const ItemTable& helper, Callback onBought) {
    mLabelTitle->SetText(
        fmt::format("{} {}", TextTables::GetText(helper.name), TextTables::GetText(TextId::ShopSuffix)));
    mLabelDesc->SetText(TextTables::GetText(helper.desc));
    // This must be set before Refresh, because Offers goes by the tab.
    mTabType = GameTableManager::Instance()->GetSkillItemTab(helper.index);
    mSuccesBuyCallBack = std::move(onBought);
    mWaitsForServerTime = false;
    Refresh();
}

const RowList<ShopTable>& HelperShop::Offers() const {
    // Offers that no window lists stand on the tab `None`.
    static const RowList<ShopTable> nothing;
    return mTabType == ShopTabTalbeType::None ? nothing : GameTableManager::Instance()->GetTabShopTableList(mTabType);
}

void HelperShop::OnBuytem(const RowRef<ShopTable>& offer) {
    // While an answer is awaited, further taps are dropped, so that one wait can't lead to two
    // purchases.
    if (mWaitsForServerTime || !UIUtils::GoodsCheck(MoneyOf(*offer), offer->price, WhenLacking::ShowDialog)) return;
    if (!NeedsServerTime(*offer) || TrustsItsClock()) return SendShopBuyMessage(*offer);

    mWaitsForServerTime = true;
    WebManager::Instance()->RequestServerTime([self = Ref(*this), opening = Opening(), offer](bool isKnown) {
        // The answer counts only for the opening that asked. If the window was closed and opened
        // again meanwhile, the numbers differ and nothing is bought; Init has already reset the
        // waiting flag.
        if (!self || self->IsClose() || self->Opening() != opening) return;
        self->mWaitsForServerTime = false;
        if (isKnown) self->SendShopBuyMessage(*offer);
        else UINetworkErrorPopup::OpenModal();
    });
}

void HelperShop::OnBuytemByAd(const RowRef<ShopTable>& offer) {
    // The offer's item id picks the advertisement: 9010 gives ITEM_RAINBOWCANDY. An id that isn't
    // in the table ends the call without a message.
    const auto* twin = std::ranges::find(kAdOfTwin, offer->itemId, &std::pair<int, AdApiType>::first);
    if (twin == std::end(kAdOfTwin)) return;
    if (!UIUtils::LimitCountCheck(*offer, TextId::AdLimitReached)) return;
    if (UIUtils::CooltimeCheck(*offer, TextId::NotReadyYet)) BuyAfterAd(twin->second, offer);
}

void HelperShop::SendShopBuyMessage(const ShopTable& offer) {
    if (!Send(ShopBuyMsg{offer.index})) return;
    UIEvent::Invoke<EventGoodsChange>();

    const auto onTaken = [self = Ref(*this)] {
        if (self) self->OnRewardTaken();
    };
    auto* popup = UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>(
        {.mRewards = {{.itemId = offer.itemId, .quantity = TotalOf(offer)}}, .mCloseCallback = onTaken});
    // Without a popup nothing would call back later, so the purchase is finished here.
    if (!popup) return OnSuccessClose();
    // This second callback finishes the purchase. The one for closing only runs the OnRewardTaken
    // hook, where a derived shop may already close itself.
    popup->SetInActiveCallBack([self = Ref(*this)] {
        if (self) self->OnSuccessClose();
    });
}

void HelperShop::OnSuccessClose() {
    // The callback is taken out before it runs, so a second call of this method can't report the
    // same purchase again.
    if (const Callback onBought = std::exchange(mSuccesBuyCallBack, {})) onBought();
    UIEvent::Invoke<EventGoodsChange>();
    Close();
}

} // namespace game
