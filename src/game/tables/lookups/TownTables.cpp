/*
 * Indexes buildings and shop offers, and works out from them levels, requirements, costs and
 * random draws. The two routines fill the maps over several frames, and lookups by function, group
 * or highest level are complete only when these have finished. Other lookups go straight to the
 * table store. Levels of one building are separate rows that share a groupIndex, so moving to
 * another level means finding the group first. The costs of building, levelling up and opening a
 * field all pass through GetBuildCost.
 */
#include "game/tables/lookups/TownTables.h"

#include "engine/core/Log.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"

namespace game {
namespace {

RowRef<BuildingTable> FindBuilding(int index) {
    return TableStore::GetNullableData<BuildingTable>(index);
}

} // namespace

Routine TownTables::BuildingTableWrapping() {
    // Cleared first because the loop appends: a second run would otherwise list each building
    // twice.
    mBuildingFunctionTypeTable.clear();
    mBuildingGroupTable.clear();
    mBuildingMaxLevelTable.clear();
    int indexed = 0;
    for (const RowRef<BuildingTable>& building : ListOf<BuildingTable>()) {
        mBuildingFunctionTypeTable[building->functionType].push_back(building->index);
        mBuildingGroupTable[building->groupIndex].push_back(building);
        // emplace leaves an existing entry alone and returns it either way. Rows of levels 1, 3
        // and 2 take the maximum from 1 to 3 and leave it there.
        int& maxLevel = mBuildingMaxLevelTable.emplace(building->groupIndex, building->buildingLevel).first->second;
        maxLevel = std::max(maxLevel, building->buildingLevel);
        // Hands the frame back after each batch, so that a long table doesn't hold up the game.
        if (++indexed % kRowsIndexedInOneStep == 0) co_await NextFrame();
    }
}

Routine TownTables::BuildingGachaTableWrapping() {
    mBuildingGachaTypeTable.clear();
    int indexed = 0;
    for (const RowRef<RandomShopTable>& offer : ListOf<RandomShopTable>()) {
        // The rating is the weight in GetBuildingRandomGacha, so offers below 1 are left out here.
        // A group with no other offers gets no entry at all.
        if (offer->rating < 1) continue;
        mBuildingGachaTypeTable[offer->shopGroup].push_back(offer);
        if (++indexed % kRowsIndexedInOneStep == 0) co_await NextFrame();
    }
}

const std::vector<int>* TownTables::GetBuildingIndexList(BuildingFunctionType functionType) const {
    return FindIn(mBuildingFunctionTypeTable, functionType);
}

std::optional<std::vector<int>> TownTables::GetGroupBuildingIndexList(int groupIndex, int minLevel) const {
    const RowList<BuildingTable>* levels = FindIn(mBuildingGroupTable, groupIndex);
    // An unknown group gives nullopt, while a known group without a level that high gives an empty
    // list.
    if (!levels) return std::nullopt;
    std::vector<int> indexes;
    for (const auto& building : *levels) {
        if (building->buildingLevel >= minLevel) indexes.push_back(building->index);
    }
    return indexes;
}

std::optional<std::vector<int>> TownTables::GetBuildingConditionIndexList(int requirementsBuildingIndex) const {
    const RowRef<BuildingTable> required = FindBuilding(requirementsBuildingIndex);
    // For a required building of level 3 in a group with levels 1 to 5, this lists levels 3, 4 and
    // 5.
    return required ? GetGroupBuildingIndexList(required->groupIndex, required->buildingLevel) : std::nullopt;
}

RowRef<BuildingTable> TownTables::GetLevelBuildingTable(int buildingIndex, int level) const {
    const RowRef<BuildingTable> building = FindBuilding(buildingIndex);
    if (!building) return nullptr;
    // Null when the group has no row of that level; callers such as GetLevelUpCost pass that on.
    return FirstOf(FindIn(mBuildingGroupTable, building->groupIndex),
                   [level](const BuildingTable& row) { return row.buildingLevel == level; });
}

RowRef<BuildingTable> TownTables::GetBuildingTable(BuildingFunctionType functionType, BuildingSize size) {
    return TableStore::Rows<BuildingTable>().FindFirst(
        [=](const BuildingTable& row) { return row.functionType == functionType && row.size == size; });
}

int TownTables::GetBuildingMaxLevel(int buildingIndex) const {
    return GetBuildingMaxLevel(FindBuilding(buildingIndex));
}

int TownTables::GetBuildingMaxLevel(const RowRef<BuildingTable>& building) const {
    const int* level = building ? FindIn(mBuildingMaxLevelTable, building->groupIndex) : nullptr;
    return level ? *level : 0;
}

BuildingCost TownTables::GetBuildCost(const RowRef<BuildingTable>& building) {
    // A row that names no cost type can't be built. One whose types are all below 1, such as {0},
    // is free, since the loop then leaves the cost empty.
    if (!building || building->buildCostType.empty()) return std::nullopt;
    std::vector<GoodsAmount> cost;
    for (size_t i = 0; i < building->buildCostType.size(); ++i) {
        if (building->buildCostType[i] < 1) continue;
        // Checked after unused types are skipped: types {1, 0} with values {500} cost 500 of type
        // 1, but types {1, 2} with values {500} give no cost at all, not half of one.
        if (i >= building->buildCostValue.size()) {
            LogError("Building {} can't be built: its buildCostValue is shorter than its buildCostType.",
                     building->index);
            return std::nullopt;
        }
        cost.push_back({static_cast<GoodsType>(building->buildCostType[i]), building->buildCostValue[i]});
    }
    return cost;
}

BuildingCost TownTables::GetConstructCost(int buildingIndex) {
    const RowRef<BuildingTable> building = FindBuilding(buildingIndex);
    // Only a row with firstBuild set can be put up directly.
    return building && building->firstBuild != 0 ? GetBuildCost(building) : std::nullopt;
}

BuildingCost TownTables::GetLevelUpCost(int buildingIndex) const {
    const RowRef<BuildingTable> building = FindBuilding(buildingIndex);
    if (!building || building->buildingLevel >= GetBuildingMaxLevel(building)) return std::nullopt;
    // The cost stands in the row of the level to be reached: going from 2 to 3 takes that of level
    // 3. A gap in the levels gives a null row, and so no cost.
    return GetBuildCost(GetLevelBuildingTable(buildingIndex, building->buildingLevel + 1));
}

BuildingCost TownTables::GetOpenFieldCost(BuildingSize size) {
    return GetBuildCost(GetBuildingTable(BuildingFunctionType::Field, size));
}

std::optional<GoodsAmount> TownTables::GetMoveBuildingCost(int buildingIndex) {
    const RowRef<BuildingTable> building = FindBuilding(buildingIndex);
    if (!building || building->possibleMove == 0) return std::nullopt;
    // A value of 0 is passed on as an amount of 0, so a free move still differs from one that
    // isn't possible.
    return GoodsAmount{static_cast<GoodsType>(building->moveCostType), building->moveCostValue};
}

BuildingCost TownTables::GetSellValue(int buildingIndex) {
    const RowRef<BuildingTable> building = FindBuilding(buildingIndex);
    if (!building) return std::nullopt;
    std::vector<GoodsAmount> value;
    // Stops at the shorter list, so a type without a value is dropped rather than refused as in
    // GetBuildCost. A known building that pays nothing gives an empty list, not nullopt.
    for (size_t i = 0; i < std::min(building->sellCostType.size(), building->sellValue.size()); ++i) {
        const int type = building->sellCostType[i];
        const int amount = building->sellValue[i];
        if (type > 0 && amount > 0) value.push_back({static_cast<GoodsType>(type), amount});
    }
    return value;
}

int TownTables::GetProduceSeconds(const BuildingTable& building) {
    // A stat that the row doesn't have counts as 0.
    const auto stat = [&](size_t index) { return index < building.baseStats.size() ? building.baseStats[index] : 0; };
    switch (building.functionType) {
    case BuildingFunctionType::Vessels: return stat(0);
    case BuildingFunctionType::Fountain: return stat(1);
    default: return 0;
    }
}

const RowList<RandomShopTable>* TownTables::GetBuildingGachaGroup(int group) const {
    return FindIn(mBuildingGachaTypeTable, group);
}

RowRef<RandomShopTable> TownTables::GetBuildingRandomGacha(int group) const {
    const RowList<RandomShopTable>* offers = GetBuildingGachaGroup(group);
    // The draw covers only what BuildingGachaTableWrapping kept; an unknown group gives null.
    return offers ? DrawByWeight(*offers, &RandomShopTable::rating) : nullptr;
}

RowRef<VeriRodDebuffTable> TownTables::GetVeriRodDebuffTablebyDebuffType(VeriRodDebuffStateType debuffType) {
    return TableStore::Rows<VeriRodDebuffTable>().FindFirst(
        [debuffType](const VeriRodDebuffTable& row) { return row.typeDebuff == debuffType; });
}

} // namespace game
