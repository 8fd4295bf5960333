/*
 * Checks that quests are listed by type in file order and that a daily draw skips the groups
 * already held.
 */
#include "game/tables/rows/QuestRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using QuestTablesTest = TablesTest;

TEST_F(QuestTablesTest, TheDailyDrawTakesOneMissionOfEachGroupThatIsNotHeld) {
    AddTable("quest.csv", "index,type,group\n31,Daily,3\n21,Daily,2\n11,Daily,1\n32,Daily,3\n90,Once,9\n");
    Load();
    EXPECT_EQ(IndexesOf(*Tables().GetQuestTable(QuestType::Once)), std::vector{90});
    EXPECT_EQ(IndexesOf(*Tables().GetQuestTable(QuestType::Daily)), (std::vector{31, 21, 11, 32}));
    EXPECT_FALSE(Tables().GetQuestTable(QuestType::MAX));
    EXPECT_EQ(Tables().GetMissionGroupCount(), 3);

    std::set<std::vector<int>> draws;
    for (int i = 0; i < 50; ++i) draws.insert(IndexesOf(Tables().CreateDataQuestList(std::array{2})));
    // Group 2 is held, so a draw takes 31 or 32 from group 3 and then 11. Fifty draws make it all
    // but certain that both pairs turn up.
    EXPECT_EQ(draws, (std::set<std::vector<int>>{{31, 11}, {32, 11}}));
}

} // namespace
} // namespace game
