/*
 * Takes the price that the message names and then draws a new shelf for the shop.
 */
#include "game/town/commands/BuildingShopSellItemRefrsh.h"

#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/Payment.h"

namespace game {

bool OnBuildingShopSellItemRefrsh(const BuildingShopSellItemRefrshMsg& message) {
    const auto goods = static_cast<GoodsType>(message.goodsType);
    // A count of -5 would add 5 goods below instead of taking them. Looking up the shop may itself
    // renew a shelf whose time is over, even if the payment then fails.
    if (message.goodsCount < 0 || !GetBuildingShopInfo(message.buildingId)) return false;
    if (!UIUtils::GoodsCheck(goods, message.goodsCount, WhenLacking::ShowDialog)) return false;

    CachingManager& save = *CachingManager::Instance();
    save.AddItem(goods, -message.goodsCount);
    save.AddCommonItemLogCache(LogSubType::SHOP_RESET, message.goodsType, -message.goodsCount);
    RefreshRandomShopSellItemList(message.buildingId, Renewal::Paid);
    UIEvent::Invoke<EventGoodsChange>();
    return true;
}

} // namespace game
