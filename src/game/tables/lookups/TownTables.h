#pragma once

#include "engine/core/Routine.h"
#include "game/tables/RowRef.h"

#include <map>
#include <optional>

namespace game {

struct BuildingTable;
struct RandomShopTable;
struct VeriRodDebuffTable;
enum class BuildingFunctionType;
enum class BuildingSize;
enum class GoodsType;
enum class VeriRodDebuffStateType;

struct GoodsAmount {
    GoodsType type;
    int amount;

    bool operator==(const GoodsAmount&) const = default;
};

/// Absent: it can't be done. Empty: it is free.
using BuildingCost = std::optional<std::vector<GoodsAmount>>;

class TownTables {
public:
    const std::vector<int>* GetBuildingIndexList(BuildingFunctionType functionType) const;
    std::optional<std::vector<int>> GetGroupBuildingIndexList(int groupIndex, int minLevel) const;
    /// The buildings that satisfy a requirement: those of its group from its level on.
    std::optional<std::vector<int>> GetBuildingConditionIndexList(int requirementsBuildingIndex) const;
    /// The same building at another level.
    RowRef<BuildingTable> GetLevelBuildingTable(int buildingIndex, int level) const;
    static RowRef<BuildingTable> GetBuildingTable(BuildingFunctionType functionType, BuildingSize size);
    /// 0 for an unknown building.
    int GetBuildingMaxLevel(int buildingIndex) const;
    int GetBuildingMaxLevel(const RowRef<BuildingTable>& building) const;

    static BuildingCost GetBuildCost(const RowRef<BuildingTable>& building);
    static BuildingCost GetConstructCost(int buildingIndex);
    BuildingCost GetLevelUpCost(int buildingIndex) const;
    static BuildingCost GetOpenFieldCost(BuildingSize size);
    static std::optional<GoodsAmount> GetMoveBuildingCost(int buildingIndex);
    /// What selling it pays.
    static BuildingCost GetSellValue(int buildingIndex);
    /// How long a balloon dock or a well takes for its next gift; 0 for others.
    static int GetProduceSeconds(const BuildingTable& building);

    /// The offers of that group that can be drawn.
    const RowList<RandomShopTable>* GetBuildingGachaGroup(int group) const;
    RowRef<RandomShopTable> GetBuildingRandomGacha(int group) const;
    static RowRef<VeriRodDebuffTable> GetVeriRodDebuffTablebyDebuffType(VeriRodDebuffStateType debuffType);

protected:
    Routine BuildingTableWrapping();
    Routine BuildingGachaTableWrapping();

private:
    std::map<BuildingFunctionType, std::vector<int>> mBuildingFunctionTypeTable;
    std::map<int, RowList<BuildingTable>> mBuildingGroupTable;
    std::map<int, int> mBuildingMaxLevelTable; ///< By group.
    std::map<int, RowList<RandomShopTable>> mBuildingGachaTypeTable;
};

} // namespace game
