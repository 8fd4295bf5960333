/*
 * Checks the grouping and order of event rows, and that a new load replaces the old results.
 */
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/QuestRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using EventTablesTest = TablesTest;

// The last day is the highest group, 3, although day 2 has no quests. Reward boxes sort by
// character code, so C precedes a and b.
TEST_F(EventTablesTest, BingoRowsAreSortedWithinTheirDay) {
    AddTable("e_bingo_quest.csv", "index,group\n9,3\n2,1\n1,1\n");
    AddTable("e_bingo_reward.csv", "index,group,rewardBox\n1,1,b\n2,1,a\n3,1,C\n4,2,a\n");
    AddTable("e_waffle.csv", "index,requireCount\n30,1\n10,3\n20,2\n");
    Load();
    EXPECT_EQ(Tables().mMaxBingoDay, 3);
    EXPECT_EQ(IndexesOf(*Tables().GetBingoQuestTable(1)), (std::vector{1, 2}));
    EXPECT_FALSE(Tables().GetBingoQuestTable(2));
    EXPECT_EQ(IndexesOf(*Tables().GetBingoRewardTable(1)), (std::vector{3, 2, 1}));
    EXPECT_EQ(IndexesOf(Tables().GetWaffleTable()), (std::vector{10, 20, 30}));

    // A file without rows must bring the last day back to 0.
    AddTable("e_bingo_quest.csv", "index,group\n");
    Load();
    EXPECT_EQ(Tables().mMaxBingoDay, 0);
}

} // namespace
} // namespace game
