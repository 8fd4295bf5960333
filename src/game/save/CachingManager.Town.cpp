/*
 * Adds, finds and drops the town's buildings and residents in the player's state, and compares
 * buildings with the server's table. The two maps are separate but share one range of ids, so a
 * new id has to be free in both. Whatever changes a map marks the save as changed; a refused call
 * leaves it as it was.
 */
#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/TownRows.h"

namespace game {
namespace {

template <class Map> int64_t LargestKey(const Map& map) {
    int64_t largest = 0;
    for (const auto& [id, record] : map) largest = std::max(largest, id);
    return largest;
}

} // namespace

bool CachingManager::AddBuilding(const BuildingData& building) {
    auto& buildings = mGameCache->worldCache.buildings;
    if (buildings.contains(building.id)) return false;
    buildings[building.id] = building;
    DirtyCaching();
    return true;
}

bool CachingManager::IsRegistedBuilding(int64_t buildingId) const {
    const BuildingData* played = mGameCache->worldCache.buildings.Find(buildingId);
    const BuildingData* known = mTableCache->worldCache.buildings.Find(buildingId);
    return played && played->lv != 0 && known && known->lv != 0;
}

bool CachingManager::RemoveNoneSyncRemovedBuildingDatas() {
    auto& buildings = mGameCache->worldCache.buildings;
    const size_t before = buildings.size();
    // A level of 0 marks a removed building. One that the table still holds stays here as that
    // mark, since without it nothing would be left to tell the server of the removal.
    buildings.EraseIf([&](const auto& entry) {
        return entry.second.lv == 0 && !mTableCache->worldCache.buildings.contains(entry.first);
    });
    if (buildings.size() == before) return false;
    DirtyCaching();
    return true;
}

bool CachingManager::AddPim(const PimData& resident) {
    auto& residents = mGameCache->worldCache.pims;
    if (residents.contains(resident.id)) return false;
    residents[resident.id] = resident;
    DirtyCaching();
    return true;
}

bool CachingManager::AddPim(int residentKind) {
    const RowRef<VeriRodTable> kind = TableStore::GetNullableData<VeriRodTable>(residentKind);
    if (!kind) return false;
    const int64_t now = TimeManager::Now();
    const WorldCache& world = mGameCache->worldCache;
    // The id is normally the present time, but the clock may lie behind ids already given. With a
    // largest id of 1005 and a clock at 1000, the resident gets 1006. So the id is above all in
    // both maps, and the other `AddPim` can't refuse it as taken.
    const int64_t largest = std::max(LargestKey(world.buildings), LargestKey(world.pims));
    return AddPim({.id = std::max(now, largest + 1),
                   .type = residentKind,
                   .p = static_cast<int16_t>(kind->maxHappy),
                   .e = now,
                   .d = now});
}

bool CachingManager::IsHavePim(int residentKind) const {
    const auto isMeant = [residentKind](const auto& entry) { return entry.second.type == residentKind; };
    return std::ranges::any_of(mGameCache->worldCache.pims, isMeant);
}

// With a building at 500 and a resident at 501, a wanted 500 gives 502. Nothing is reserved: the
// id is free only until something is added under it.
int64_t CachingManager::GetFreeWorldId(int64_t wanted) const {
    const WorldCache& world = mGameCache->worldCache;
    while (world.buildings.contains(wanted) || world.pims.contains(wanted)) ++wanted;
    return wanted;
}

} // namespace game
