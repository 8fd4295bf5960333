/*
 * Books avatar draws and shop grants in the save's log cache. A draw also changes the item counts,
 * taking one item and adding another, with a log entry for each side. A shop grant is only logged
 * here.
 */
#include "game/shop/spare/AvatarGacha.h"

#include "game/frame/TimeManager.h"
#include "game/protocol/LogRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

void OnAvatarGachaMessage(const AvatarGachaMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    save.AddItem(message.useItemIndex, -1);
    save.AddItem(message.gachaItemIndex, 1);
    save.AddCommonItemLogCache(LogSubType::SHOP_GACHA, message.useItemIndex, -1);
    save.AddCommonItemLogCache(LogSubType::SHOP_GACHA, message.gachaItemIndex, 1);
}

void AddShopBuyGainLog(int itemIndex, int64_t quantity) {
    if (GoodsType{itemIndex} == GoodsType::Heart) return;
    CachingManager& save = *CachingManager::Instance();
    const bool isGold = GoodsType{itemIndex} == GoodsType::Gold;
    // The total is the save's count at this moment, so a grant must be in the save before this
    // call to be part of it.
    save.AddCommonLogCache({.date = TimeManager::GetLogDate(),
                            .type = static_cast<int16_t>(isGold ? LogType::GOLD : LogType::ITEM),
                            .subType = static_cast<int16_t>(LogSubType::SHOP_GET),
                            .idx = isGold ? 0 : itemIndex,
                            .quantity = quantity,
                            .total = save.GetItemCount(itemIndex)});
}

} // namespace game
