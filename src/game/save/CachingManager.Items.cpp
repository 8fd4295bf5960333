/*
 * Keeps the items of the inventory's list and decides how long they last. GetInventoryInfo is the
 * way in: it turns an item id into its base id, finds the entry and hides it once the end given by
 * EndOf has passed. AddBaseItem takes a hidden entry for a missing one and begins it anew, but
 * keeps its former dates, to which EndOf returns if the clock goes back.
 */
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
bool HasExpired(int64_t end, const ItemTable& row) {
    // An end of 0 or less means that the item doesn't expire. A server time not yet known is 0,
    // and no positive end lies at or before that, so the item stays.
    return end > 0 && end <= (GoesByServerClock(row) ? TimeManager::ServerTime() : TimeManager::Now());
}

} // namespace

// An item of limitType 1 begins with a quantity of 1 and an end at this very moment, from which
// AddBaseItem lets AddTo go on. The others leave quantity and expire at their defaults.
ItemApiData CachingManager::CreateItemAPiData(const ItemTable& row) {
    const int64_t now = TimeManager::Now();
    if (row.limitType != 1) return {.itemId = row.baseId, .created = now};
    return {.itemId = row.baseId, .quantity = 1, .expire = now, .created = now};
}

/// No clock changes an item's dates, since it may be the present one that is wrong.
int64_t CachingManager::EndOf(const ItemApiData& item) {
    const int64_t now = TimeManager::Now();
    FormerPeriodsCache& formers = mGameCache->formerPeriods;
    const ItemApiData* former = formers.items.Find(item.itemId);
    // A former period that contains the present moment goes before the current entry. Its end is
    // excluded: one from 1000 to 2000 holds at 1000 but no longer at 2000.
    if (former && former->created <= now && now < former->expire) return former->expire;
    if (item.expire <= 0 || item.created <= now || !TimeManager::Instance()->IsResponseServerTime()) return item.expire;

    // It was granted while the clock ran ahead, and lasts no longer than others.
    auto& beginnings = formers.itemBeginnings;
    // The moment is noted only once for a creation date, or the end would move along with every
    // call. Created at 5000 to expire at 5600 and first met here at 1000, the item ends at 1000 +
    // 5600 - 5000 = 1600.
    if (!beginnings.contains(item.created)) beginnings[item.created] = now;
    return beginnings[item.created] + item.expire - item.created;
}

// The pointer leads into the save itself, so a change made through it changes the save. It is null
// for an unknown, absent or expired item.
ItemApiData* CachingManager::GetInventoryInfo(int itemId) {
    const auto row = TableStore::GetNullableData<ItemTable>(itemId);
    ItemApiData* item = row ? mGameCache->inventoryCache.items.Find(row->baseId) : nullptr;
    return item && !HasExpired(EndOf(*item), *row) ? item : nullptr;
}

// Expects the base id and doesn't look at the dates, so an expired item is returned too.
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
    ItemApiData* item = GetInventoryInfo(itemId);
    if (!item) {
        item = &mGameCache->inventoryCache.items[row->baseId];
        // The old entry is taken out and the new one put in its place in one step. Dates with an
        // end are then kept for EndOf.
        const ItemApiData former = std::exchange(*item, CreateItemAPiData(*row));
        if (former.expire > 0) mGameCache->formerPeriods.items[row->baseId] = former;
        mGameCache->formerPeriods.itemBeginnings.Erase(former.created);
    }
    AddTo(*item, *row, count);
    DirtyCaching();
}

// Gives 0 for an item that is absent or has expired, so callers can compare the present time with
// the result without a check of their own.
int64_t CachingManager::ExpiryOf(int itemId) {
    const ItemApiData* item = GetInventoryInfo(itemId);
    return item ? EndOf(*item) : 0;
}

int64_t CachingManager::GetAdRemovePeriodTime() {
    return ExpiryOf(Settings().adRemove);
}

bool CachingManager::IsUseAdRemovePeriod() {
    return TimeManager::Now() < GetAdRemovePeriodTime();
}

} // namespace game
