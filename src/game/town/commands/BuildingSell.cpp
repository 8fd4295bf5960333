/*
 * Sells a building: looks up what its type is worth, has the town remove it, and then credits and
 * logs the goods. The shop's stock kept under its id goes too, before the events and the callback
 * tell others. Refusals also reach the callback, with a null field and no goods.
 */
#include "game/town/commands/BuildingSell.h"

#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

// `value` must be present, though its list may be empty. Each total is read after the goods are
// added, so it is the new balance.
std::vector<RewardItem> PayBack(const BuildingCost& value, const LogValues& values) {
    CachingManager& save = *CachingManager::Instance();
    std::vector<RewardItem> returned;
    for (const auto [type, amount] : *value) {
        const int itemId = static_cast<int>(type);
        save.AddItem(itemId, amount);
        save.AddCommonItemLogCache(LogSubType::BUILDING_REMOVE, itemId, amount, values.val1, values.val2, values.val3);
        returned.push_back({.itemId = itemId, .quantity = amount, .total = save.GetItemCount(itemId)});
    }
    return returned;
}

// A sale that returned nothing still leaves a trace: an entry under gold with the unchanged
// balance and no quantity.
void LogWorthless(int64_t buildingId) {
    CachingManager& save = *CachingManager::Instance();
    save.AddCommonLogCache({.date = TimeManager::GetLogDate(),
                            .type = static_cast<int16_t>(LogType::GOLD),
                            .subType = static_cast<int16_t>(LogSubType::BUILDING_REMOVE),
                            .idx = static_cast<int>(GoodsType::Gold),
                            .total = save.GetGoldCount(),
                            .val1 = buildingId});
}

} // namespace

bool OnBuildingSell(const BuildingSellMsg& message) {
    WorldManager& town = *WorldManager::Instance();
    const BuildingWrappingData* building = town.GetBuilding(message.buildingId);
    // Copied while the building still stands, because the log needs it after the removal.
    const int type = building ? building->type() : 0;
    const BuildingCost value = TownTables::GetSellValue(type);
    // A type without a sell value is never torn down. A value with an empty list is different:
    // that building goes, for nothing.
    BuildingWrappingData* field = value ? town.DestoryBuiling(message.buildingId) : nullptr;
    if (!field) {
        if (message.callback) message.callback(nullptr, {});
        return false;
    }

    const std::vector<RewardItem> returned = PayBack(value, {.val1 = type, .val3 = message.buildingId});
    if (returned.empty()) LogWorthless(message.buildingId);
    // Done for every building, shop or not. Stock is kept by building id, and nothing else in this
    // sale would clear it.
    RemoveShopSellItemRemove(message.buildingId);
    CachingManager::Instance()->RemoveNoneSyncRemovedBuildingDatas();
    UIEvent::Invoke<EventGoodsChange>();
    UIEvent::Invoke<EventBuildingChange>();
    if (message.callback) message.callback(field, returned);
    return true;
}

} // namespace game
