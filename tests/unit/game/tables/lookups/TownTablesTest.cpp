/*
 * Checks the prices and the level chains that are worked out from building rows, and the weighted
 * offers of the random shop. Costs stand in the tables as two lists, types and amounts, that are
 * paired by position. A missing result means that something cannot be done, while an empty list
 * means that it brings or costs nothing.
 */
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "support/LogLines.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using TownTablesTest = TablesTest;
using Cost = std::vector<GoodsAmount>;
using enum GoodsType;

TEST_F(TownTablesTest, TheLevelsOfABuildingKnowEachOther) {
    AddTable("building_table.csv", R"(index,groupIndex,buildingLevel,firstBuild,buildCostType,buildCostValue
13,1,3,0,{6},{30}
11,1,1,1,"{10,0,6}","{300,5,20}"
12,1,2,0,{10},{500}
21,2,1,1,,
)");
    Load();
    EXPECT_EQ(Tables().GetBuildingMaxLevel(11), 3);
    EXPECT_EQ(Tables().GetBuildingMaxLevel(99), 0);
    EXPECT_EQ(IndexOf(Tables().GetLevelBuildingTable(13, 1)), 11);
    EXPECT_FALSE(Tables().GetLevelBuildingTable(11, 5));
    // The building itself and the higher levels of its group, in file order; level 1 is left out.
    EXPECT_EQ(Tables().GetBuildingConditionIndexList(12), (std::vector{13, 12}));
    EXPECT_FALSE(Tables().GetBuildingConditionIndexList(99));

    // The middle pair has type 0 and is dropped together with its 5, so the 20 still belongs to
    // type 6.
    EXPECT_EQ(Tables().GetConstructCost(11), (Cost{{Gold, 300}, {Diamond, 20}}));
    // Row 12 is not a first build, and row 21 is one but has no price.
    EXPECT_FALSE(Tables().GetConstructCost(12));
    EXPECT_FALSE(Tables().GetConstructCost(21));
    // Raising a building costs what the next level's row says: 500 from row 12. Row 13 is the top
    // level and has no next.
    EXPECT_EQ(Tables().GetLevelUpCost(11), (Cost{{Gold, 500}}));
    EXPECT_FALSE(Tables().GetLevelUpCost(13));
}

TEST_F(TownTablesTest, AMissingAmountNeverMakesABuildingCheaper) {
    AddTable("building_table.csv", "index,firstBuild,buildCostType,buildCostValue\n1,1,\"{10,6}\",{300}\n");
    Load();
    LogLines log;
    // Two types but one amount: there is no price at all, rather than 300 gold without the
    // diamonds.
    EXPECT_FALSE(Tables().GetConstructCost(1));
    EXPECT_EQ(log.Take().size(), 1);
}

TEST_F(TownTablesTest, MovingSellingAndOpeningFieldsHaveTheirPrices) {
    AddTable(
        "building_table.csv",
        R"(index,functionType,size,buildCostType,buildCostValue,possibleMove,moveCostType,moveCostValue,sellCostType,sellValue
1,Rock,Big,{10},{1},0,10,7,{10},{0}
2,Field,Small,{10},{2},1,10,7,"{10,6,8}","{40,2}"
3,Field,Big,{10},{3},0,0,0,,
)");
    Load();
    // The rock in row 1 is big too, but only Field rows set this price.
    EXPECT_EQ(Tables().GetOpenFieldCost(BuildingSize::Big), (Cost{{Gold, 3}}));
    EXPECT_EQ(*Tables().GetBuildingIndexList(BuildingFunctionType::Field), (std::vector{2, 3}));
    // Row 1 has a move price of 7, but possibleMove is 0.
    EXPECT_FALSE(Tables().GetMoveBuildingCost(1));
    EXPECT_EQ(Tables().GetMoveBuildingCost(2), (GoodsAmount{Gold, 7}));
    EXPECT_EQ(Tables().GetSellValue(1), Cost{});
    // Unlike a construction cost, a sale leaves out the type without an amount and still pays the
    // rest.
    EXPECT_EQ(Tables().GetSellValue(2), (Cost{{Gold, 40}, {Diamond, 2}}));
    EXPECT_FALSE(Tables().GetSellValue(99));
}

TEST_F(TownTablesTest, OffersWithoutWeightAreNeverDrawn) {
    AddTable("randomshop_table.csv", "index,shopGroup,rating\n1,7,0\n2,7,3\n3,8,-1\n");
    Load();
    // Weights of 0 and -1 both keep a row out, which leaves group 8 with nothing to draw.
    EXPECT_EQ(IndexesOf(*Tables().GetBuildingGachaGroup(7)), std::vector{2});
    EXPECT_EQ(IndexOf(Tables().GetBuildingRandomGacha(7)), 2);
    EXPECT_FALSE(Tables().GetBuildingRandomGacha(8));
}

} // namespace
} // namespace game
