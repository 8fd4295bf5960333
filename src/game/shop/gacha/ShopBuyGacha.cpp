/*
 * Books a draw in the save in one go: the price is checked before anything is touched, both sides
 * are booked and logged, and only then are the events raised and the upload requested.
 */
#include "game/shop/gacha/ShopBuyGacha.h"

#include "game/account/SaveSync.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"

namespace game {

bool OnShopBuyGachaMessage(const ShopBuyGachaMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    if (!save.IsUseItem(message.priceIndex, message.priceCount)) return false;

    // A price is booked as a negative count: one ticket adds -1 to the save and to the log.
    save.AddItem(message.priceIndex, -message.priceCount);
    save.AddCommonItemLogCache(LogSubType::SHOP_GACHA, message.priceIndex, -message.priceCount);
    save.AddItem(message.itemIndex, message.itemCount);
    save.AddCommonItemLogCache(LogSubType::SHOP_GACHA, message.itemIndex, message.itemCount);
    UIEvent::Invoke<EventCostume>();
    UIEvent::Invoke<EventGoodsChange>();
    SaveSync::RequestUploadChangedCache();
    return true;
}

} // namespace game
