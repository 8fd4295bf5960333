#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/Purse.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

bool GoesByServerClock(const ItemTable& row) {
    return row.timeCheck == 1;
}

/// Without the server's clock, an item that goes by it is given the benefit of the doubt.
bool HasExpired(const ItemApiData& item, const ItemTable& row) {
    if (item.expire <= 0) return false;
    if (!GoesByServerClock(row)) return TimeManager::DeviceTime() >= item.expire;
    return TimeManager::ServerTime() >= item.expire;
}

} // namespace

ItemApiData CachingManager::CreateItemAPiData(const ItemTable& row) {
    const int64_t now = TimeManager::DeviceTime();
    if (row.limitType != 1) return {.itemId = row.baseId, .created = now};
    // Logged out, the server's clock reads 0: counted from there the item would be over at the next login.
    const int64_t serverTime = GoesByServerClock(row) ? TimeManager::ServerTime() : 0;
    return {.itemId = row.baseId, .quantity = 1, .expire = serverTime != 0 ? serverTime : now, .created = now};
}

ItemApiData* CachingManager::GetInventoryInfo(int itemId) {
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    if (!row) return nullptr;
    auto& items = mGameCache->inventoryCache.items;
    ItemApiData* item = items.Find(row->baseId);
    if (!item || !HasExpired(*item, *row)) return item;
    items.Erase(row->baseId);
    return nullptr;
}

std::optional<ItemApiData> CachingManager::GetCopyItems(int baseId) const {
    const ItemApiData* item = mGameCache->inventoryCache.items.Find(baseId);
    return item ? std::optional(*item) : std::nullopt;
}

bool CachingManager::IsHaveItem(int itemId) {
    const ItemApiData* item = GetInventoryInfo(itemId);
    return item && item->quantity > 0;
}

void CachingManager::AddBaseItem(int itemId, int64_t count) {
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    if (!row) return;
    auto& items = mGameCache->inventoryCache.items;
    if (!GetInventoryInfo(itemId)) items[row->baseId] = CreateItemAPiData(*row);
    AddTo(items[row->baseId], *row, count);
    DirtyCaching();
}

int64_t CachingManager::ExpiryOf(int itemId) {
    const ItemApiData* item = GetInventoryInfo(itemId);
    return item ? item->expire : 0;
}

int64_t CachingManager::GetAdRemovePeriodTime() {
    return ExpiryOf(Settings().adRemove);
}

bool CachingManager::IsUseAdRemovePeriod() {
    return TimeManager::DeviceTime() < GetAdRemovePeriodTime();
}

} // namespace game
