/*
 * Settles a purchase message against the local save. The offer is looked up by its index and has
 * to pass every condition in MayBuy before the first write. After that nothing refuses any more:
 * the limit is counted, the goods are granted, the price is taken and the logs are written, so a
 * new condition belongs in MayBuy and not in the later steps.
 */
#include "game/shop/ShopBuy.h"

#include "engine/core/Log.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/shop/BoughtGoods.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/OfferChecks.h"
#include "game/shop/ShopLogs.h"
#include "game/shop/items/Offers.h"
#include "game/tables/TableStore.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// Whether the tables know all that the offer grants. If not, its price would be taken for nothing.
bool CanBeDelivered(const ShopTable& offer) {
    const std::vector<RewardItem> goods = GoodsOf(offer);
    const auto isKnown = [](const RewardItem& each) { return TableStore::ContainsKey<ItemTable>(each.itemId); };
    // The test for an empty list is needed because all_of is true for one, and an offer without
    // goods would pass.
    if (!goods.empty() && std::ranges::all_of(goods, isKnown)) return true;
    LogWarning("Offer {} names an item or a package that has no row.", offer.index);
    UIWindowToast::Open(TextId::PurchaseFailed);
    return false;
}

bool MayBuy(const ShopTable& offer) {
    if (!UIUtils::GoodsCheck(MoneyOf(offer), offer.price, WhenLacking::ShowDialog)) return false;
    const bool isWatched = MoneyOf(offer) == GoodsType::Advertisement;
    // An offer paid by advertisement skips the test for room, because GrantWatchedHearts makes up
    // for room lost since then.
    if (Sells(offer, GoodsType::Heart) && !isWatched && !UIUtils::IsRecivedHeart(TotalOf(offer))) return false;
    return UIUtils::LimitCountCheck(offer, TextId::SoldOut) && CanBeDelivered(offer);
}

/// There was room for them before the advertisement. A heart that has come back by itself meanwhile doesn't take it.
void GrantWatchedHearts(CachingManager& save, int hearts) {
    // Hearts regained by time are booked first, so that they count in the total below. With 4
    // hearts and 1 to grant, 5 are wanted; if AddItem leaves fewer, the count is set to 5
    // directly.
    save.UpdateHeartTime();
    const int wanted = save.GetTotalHeartCount() + hearts;
    save.AddItem(GoodsType::Heart, hearts);
    if (save.GetTotalHeartCount() < wanted) save.SetHeart(wanted, TimeManager::Now());
}

void Grant(CachingManager& save, const ShopTable& offer) {
    if (MoneyOf(offer) == GoodsType::Advertisement && Sells(offer, GoodsType::Heart))
        return GrantWatchedHearts(save, TotalOf(offer));
    // With package 1, itemId names a package whose contents are added one by one; otherwise it is
    // the item itself.
    if (offer.package != 1) return AddBoughtGoods(offer.itemId, TotalOf(offer), offer.moneyType, offer.price);
    for (const RewardItem& goods : ContentsOfPackage(offer.itemId)) save.AddItem(goods.itemId, goods.quantity);
}

void Pay(CachingManager& save, const ShopTable& offer) {
    if (MoneyOf(offer) == GoodsType::Cash) return;
    if (MoneyOf(offer) == GoodsType::Advertisement) {
        // Such offers cost 0, and still want their entry.
        save.AddCommonItemLogCache(LogSubType::AD_REWARD, offer.moneyType, offer.price, offer.itemId, 0, 0, "",
                                   ZeroQuantity::Log);
        return;
    }
    // The price goes in as a negative amount: an offer for 300 adds -300, and its log entry has
    // the same sign.
    save.AddItem(offer.moneyType, -offer.price);
    save.AddCommonItemLogCache(LogSubType::SHOP_USE, offer.moneyType, -offer.price, offer.index);
    save.AddCommonItemLogCache(LogSubType::SHOP_GET, offer.itemId, TotalOf(offer), offer.index);
}

} // namespace

bool OnShopBuyMessage(const ShopBuyMsg& message) {
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(message.shopTableIndex);
    if (!offer || !MayBuy(*offer)) return false;

    CachingManager& save = *CachingManager::Instance();
    save.LimitCountAdd(offer->index, TimeManager::Now(), Paid::No);
    AddShopLogData(*offer);
    Grant(save, *offer);
    Pay(save, *offer);
    ShopUseItemLog(*offer);
    ShopGetItemLog(*offer, offer->itemId);
    return true;
}

} // namespace game
