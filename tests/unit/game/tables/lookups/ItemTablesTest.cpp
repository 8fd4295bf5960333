/*
 * Checks weighted prize draws, overrides of item and prize rows, and the skill item lists named in
 * config. The tests write CSV rows and then load them; overrides are set before Load, and the
 * lookups must show them afterwards.
 */
#include "game/tables/rows/ItemRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using ItemTablesTest = TablesTest;

TEST_F(ItemTablesTest, PrizesAreDrawnByWeightHoweverLargeTheWeights) {
    AddTable("gacha.csv", "index,type,probability\n1,7,1\n2,7,0\n3,7,3\n4,8,2000000000\n5,8,2000000000\n");
    Load();
    std::map<int, int> drawn;
    // Weights 1 and 3 share 4000 draws as about 1000 and 3000. The two weights of group 8 add up
    // to 4,000,000,000, more than a signed 32-bit sum can hold, and must still come out even.
    for (int i = 0; i < 4000; ++i) {
        for (const int group : {7, 8}) ++drawn[IndexOf(Tables().GetRandomGacha(group))];
    }
    for (const auto [prize, expected] : {std::pair{1, 1000}, {3, 3000}, {4, 2000}, {5, 2000}}) {
        EXPECT_NEAR(drawn[prize], expected, 150) << prize;
    }
    EXPECT_FALSE(drawn.contains(2));
    EXPECT_FALSE(Tables().GetRandomGacha(9));
}

TEST_F(ItemTablesTest, TheFirstOverrideOfAnIdHoldsAndLeavesTheTableAlone) {
    AddTable("item.csv", "index,invenType,show\n77,1,1\n78,1,1\n");
    AddTable("gacha.csv", "index,type,probability,itemId\n1,0,5,77\n2,0,5,78\n3,1,5,77\n");
    Tables().SetItemConfigData({77, 0});
    Tables().SetItemConfigData({77, 2});
    Tables().SetItemConfigData({79, 1});
    Tables().SetGachaConfigData({77, 0});
    Tables().SetGachaConfigData({77, 9});
    Load();
    EXPECT_EQ(Tables().GetItemTable(77)->show, 0);
    EXPECT_EQ(Tables().GetItemListOfType(ItemType::COSTUME)->front()->show, 0);
    // The override shows in what Tables() hands out, while the stored row keeps its 1.
    EXPECT_EQ(TableStore::GetData<ItemTable>(77)->show, 1);
    EXPECT_FALSE(Tables().GetItemTable(79));
    // Row 1 leaves group 0, but row 3 stays in group 1 although it holds the same item 77.
    EXPECT_EQ(IndexesOf(*Tables().GetGachaGroup(0)), std::vector{2});
    EXPECT_EQ(IndexesOf(*Tables().GetGachaGroup(1)), std::vector{3});
}

TEST_F(ItemTablesTest, ASkillItemWithoutARowKeepsItsPlace) {
    EXPECT_TRUE(Tables().GetStartSkillItemInfos().empty());
    AddTable("item.csv", "index\n201\n202\n");
    AddTable("config_FE.csv", "index,keyword,value\n1,stagereadyitem,\"{999,201}\"\n2,ingamestageitem,202\n");
    Load();
    // Item 999 has no row, so a row with index 0 fills its place and 201 stays second.
    EXPECT_EQ(IndexesOf(Tables().GetStartSkillItemInfos()), (std::vector{0, 201}));
    EXPECT_EQ(IndexesOf(Tables().GetIngameSkillItemInfos()), std::vector{202});
}

} // namespace
} // namespace game
