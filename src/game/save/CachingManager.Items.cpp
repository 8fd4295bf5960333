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
    if (!GoesByServerClock(row)) return TimeManager::Now() >= item.expire;
    return TimeManager::ServerTime() >= item.expire;
}

/// An item that was granted while the clock ran ahead lasts no longer than others.
void MendDates(ItemApiData& item) {
    const TimeManager& time = *TimeManager::Instance();
    if (item.expire <= 0 || !time.IsResponseServerTime()) return;
    const int64_t ahead = std::max<int64_t>(item.created - TimeManager::Now(), 0);
    item.created -= ahead;
    item.expire -= ahead;
}

} // namespace

ItemApiData CachingManager::CreateItemAPiData(const ItemTable& row) {
    const int64_t now = TimeManager::Now();
    if (row.limitType != 1) return {.itemId = row.baseId, .created = now};
    return {.itemId = row.baseId, .quantity = 1, .expire = now, .created = now};
}

ItemApiData* CachingManager::GetInventoryInfo(int itemId) {
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    if (!row) return nullptr;
    auto& items = mGameCache->inventoryCache.items;
    ItemApiData* item = items.Find(row->baseId);
    if (!item) return nullptr;
    MendDates(*item);
    if (!HasExpired(*item, *row)) return item;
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
    return TimeManager::Now() < GetAdRemovePeriodTime();
}

} // namespace game
