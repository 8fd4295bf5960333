/*
 * Buys one offer from a shop's current shelf. The offer must be in the table, still on sale in
 * this shop and affordable; then it is marked as bought, the goods and the price are booked, and
 * the log, the event and the callback follow.
 */
#include "game/town/commands/BuildingShopBuy.h"

#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/shop/BoughtGoods.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/Payment.h"

namespace game {

bool OnBuildingShopBuy(const BuildingShopBuyMsg& message) {
    const RowRef<RandomShopTable> offer = TableStore::GetNullableData<RandomShopTable>(message.productId);
    // An offer already bought from this shelf counts as not on sale.
    if (!offer || !IsOnSale(message.buildingId, message.productId)) return false;
    if (!UIUtils::GoodsCheck(static_cast<GoodsType>(offer->buyType), offer->buyValue, WhenLacking::ShowDialog))
        return false;

    CachingManager& save = *CachingManager::Instance();
    // Marked first; from here on `IsOnSale` refuses the same offer until the shelf is renewed.
    RandomShopItmeBuyCount(message.buildingId, message.productId);
    AddBoughtGoods(offer->typeItem, offer->valueItem, offer->buyType, offer->buyValue);
    save.AddItem(offer->buyType, -offer->buyValue);
    // Read after both bookings, so the log and the callback carry the final balance.
    const int64_t total = save.GetItemCount(offer->typeItem);
    save.AddCommonItemLogCache(LogSubType::MSHOP_USE, offer->buyType, -offer->buyValue, offer->typeItem,
                               offer->valueItem, total);
    UIEvent::Invoke<EventGoodsChange>();
    if (message.callback) message.callback({{.itemId = offer->typeItem, .quantity = offer->valueItem, .total = total}});
    return true;
}

} // namespace game
