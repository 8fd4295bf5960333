#include "game/town/commands/BuildingShopBuy.h"

#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/Payment.h"
#include "game/town/model/BuildingShop.h"

namespace game {
namespace {

/// Gold and diamonds count as bought with money as far as their price was.
void Grant(CachingManager& save, const RandomShopTable& offer) {
    const int paidPart = offer.valueItem * save.GetPersent(offer.buyType, -offer.buyValue) / 100;
    const auto goods = static_cast<GoodsType>(offer.typeItem);
    if (paidPart != 0 && goods == GoodsType::Gold) {
        save.AddGoldCount(paidPart, Paid::Yes);
        save.AddGoldCount(offer.valueItem - paidPart, Paid::No);
    } else if (paidPart != 0 && goods == GoodsType::Diamond) {
        save.AddDiamondCount(paidPart, Paid::Yes);
        save.AddDiamondCount(offer.valueItem - paidPart, Paid::No);
    } else {
        save.AddItem(offer.typeItem, offer.valueItem);
    }
}

} // namespace

bool OnBuildingShopBuy(const BuildingShopBuyMsg& message) {
    const RowRef<RandomShopTable> offer = TableStore::GetNullableData<RandomShopTable>(message.productId);
    if (!offer || !IsOnSale(message.buildingId, message.productId)) return false;
    if (!UIUtils::GoodsCheck(static_cast<GoodsType>(offer->buyType), offer->buyValue, WhenLacking::ShowDialog))
        return false;

    CachingManager& save = *CachingManager::Instance();
    RandomShopItmeBuyCount(message.buildingId, message.productId);
    Grant(save, *offer);
    save.AddItem(offer->buyType, -offer->buyValue);
    const int64_t total = save.GetItemCount(offer->typeItem);
    save.AddCommonItemLogCache(LogSubType::MSHOP_USE, offer->buyType, -offer->buyValue, offer->typeItem,
                               offer->valueItem, total);
    StoreGoodsChange();
    if (message.callback) message.callback({{.itemId = offer->typeItem, .quantity = offer->valueItem, .total = total}});
    return true;
}

} // namespace game
