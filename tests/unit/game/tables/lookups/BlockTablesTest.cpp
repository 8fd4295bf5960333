/*
 * Checks how block, match, mix and configuration rows are chosen during play. Each test writes
 * files whose row order, ids and priorities disagree, so that a lookup following the wrong one
 * gives another row. Lookups that draw at random are repeated and their results gathered in a set.
 * IndexOf shows a missing row as -1.
 */
#include "game/tables/Match.h"
#include "support/TablesTest.h"

#include <set>

namespace game {
namespace {

using BlockTablesTest = TablesTest;
using enum BlockMatchType;

// File order decides, not the id: 7 stands before 3. Row 9 comes earlier still but is Special.
TEST_F(BlockTablesTest, TheFirstNormalBlockOfAColourStandsForIt) {
    AddTable("block.csv", "index,type,color\n9,Special,Red\n7,Normal,Red\n3,Normal,Red\n4,Normal,Blue\n");
    Load();
    EXPECT_EQ(Tables().GetBlockIndexByColor(BlockColor::Red), 7);
    EXPECT_EQ(IndexOf(Tables().GetBlockDataByColor(BlockColor::Blue)), 4);
    EXPECT_FALSE(Tables().GetBlockIndexByColor(BlockColor::Green));
    EXPECT_EQ(Tables().GetBlockIndexByType(BlockType::Normal), (std::vector{7, 3, 4}));
}

// Five tiles fit both {5,6} and {1,5}, and priority 2 beats 1. Row 3 has the highest priority but
// only one number, so it is passed over. Two tiles find nothing for Count although {1,5} includes
// them. Swap has no upper limit: {6,4} takes 4 as well as 99. Square gives no row even within its
// range.
TEST_F(BlockTablesTest, AMatchTakesTheFittingRowOfHighestPriority) {
    AddTable("block_match.csv", R"(index,priority,type,count
1,2,Count,"{5,6}"
2,1,Count,"{1,5}"
3,9,Count,{4}
4,1,Swap,"{6,4}"
5,1,Square,"{1,9}"
)");
    Load();
    const struct {
        BlockMatchType type;
        int tiles;
        int row;
    } cases[] = {{Count, 2, -1}, {Count, 3, 2}, {Count, 4, 2}, {Count, 5, 1},   {Count, 6, 1},  {Count, 7, -1},
                 {Swap, 3, -1},  {Swap, 4, 4},  {Swap, 99, 4}, {Square, 4, -1}, {TShape, 4, -1}};
    for (const auto [type, tiles, row] : cases) {
        EXPECT_EQ(IndexOf(Tables().GetMatchData(type, tiles)), row) << EnumName(type) << " of " << tiles;
    }
    EXPECT_TRUE(Tables().GetMatchData(Match{.matchType = Count, .matchCounts = 4}));
    EXPECT_FALSE(Tables().GetMatchData(Match{.matchType = Count, .matchCounts = 4, .includeShield = true}));
    EXPECT_EQ(IndexOf(Tables().GetSwapMatchData()), 4);
}

// Row 1 fits 4 tiles and sets the priority; row 2 shares it and is drawn too, despite its {8,9}.
// Row 3 stays out, as it has one number only.
TEST_F(BlockTablesTest, RowsOfTheBestPriorityAreDrawnEvenIfTheirRangeDoesNotFit) {
    AddTable("block_match.csv", "index,priority,type,count\n1,2,Count,\"{4,4}\"\n2,2,Count,\"{8,9}\"\n3,2,Count,{4}\n");
    Load();
    std::set<int> drawn;
    // If both rows are equally likely, 50 draws miss one of them about once in 2^49 runs.
    for (int i = 0; i < 50; ++i) drawn.insert(IndexOf(Tables().GetMatchData(Count, 4)));
    EXPECT_EQ(drawn, (std::set{1, 2}));
}

// Row 3 needs block 12 twice and 15 once, in any order and with others between. With a single 12
// the choice falls to row 4, whose recipe is {0}; row 2 has the same recipe but is Normal. Index
// 21 has no such row to fall back on.
TEST_F(BlockTablesTest, ARecipeNeedsEachBlockAsOftenAsItNamesIt) {
    AddTable("block.csv", R"(index,type,matching,recipe
1,Special,20,
2,Normal,20,{0}
3,Special,20,"{12,12,15}"
4,Special,20,{0}
5,Special,21,{12}
)");
    Load();
    const auto made = [](int matchIndex, std::vector<int> tiles) {
        return IndexOf(Tables().GetMatchBlockData({.matchIndex = matchIndex, .tileIndies = std::move(tiles)}));
    };
    EXPECT_EQ(made(20, {12, 15, 7, 12}), 3);
    EXPECT_EQ(made(20, {12, 15, 15}), 4);
    EXPECT_EQ(made(21, {15}), -1);
    EXPECT_EQ(made(22, {12}), -1);
}

TEST_F(BlockTablesTest, MixesAreFoundInEitherOrder) {
    AddTable("block_mix_hint.csv", "index,mixA,mixB\n1,201,201\n2,203,201\n");
    Load();
    EXPECT_EQ(IndexOf(Tables().GetMixhintData(201, 203)), 2);
    EXPECT_EQ(IndexOf(Tables().GetMixhintData(203, 201)), 2);
    EXPECT_FALSE(Tables().GetMixhintData(203, 203));
}

TEST_F(BlockTablesTest, ComplimentsRainbowsAndDefeatsFollowTheConfiguration) {
    AddTable("config_BE.csv", R"(index,keyword,value
1,complimentComboCounts,"{3,5,7,9}"
2,complimentComboScores,"{10,20,30}"
3,rainbowSpecialBlocksMatchs,"{201,202}"
4,contsDefeatsBonusProb,"{10,50}"
5,contsDefeatsCntRange,3
6,contsDefeatsCnt,2
)");
    // Asked before Load, when no configuration is there yet.
    EXPECT_EQ(Tables().GetComplimentTypeByCount(9), ComplimentType::None);
    Load();

    using enum ComplimentType;
    // The grade is that of the highest count reached: 6 passes 3 and 5 and is Great.
    for (const auto [count, grade] : {std::pair{2, ComplimentType::None}, {3, Good}, {6, Great}, {9, Awesome}}) {
        EXPECT_EQ(Tables().GetComplimentTypeByCount(count), grade) << count;
    }
    // Only three scores are set, so the fourth grade gets 0.
    for (const auto [grade, score] : {std::pair{ComplimentType::None, 0}, {Good, 10}, {Excellent, 30}, {Awesome, 0}}) {
        EXPECT_EQ(Tables().GetComplimentTypeByScore(grade), score);
    }
    for (const auto [blocks, turned] : {std::pair{0, 0}, {1, 1}, {12, 2}, {13, 3}, {60, 7}}) {
        EXPECT_EQ(Tables().RainbowSpecialBlocksSwapingCount(blocks), turned) << blocks;
    }
    // From 3 defeats on the values fit 10 * (1 + (defeats - 2) / 3) in whole numbers, up to 50: 4
    // gives 10, 5 gives 20.
    for (const auto [defeats, bonus] : {std::pair{2, 0}, {3, 10}, {4, 10}, {5, 20}, {99, 50}}) {
        EXPECT_EQ(Tables().GetContsDefeatsBonusProb(defeats), bonus) << defeats;
    }

    const auto turnsInto = [](int block) {
        std::set<int> blocks;
        for (int i = 0; i < 50; ++i) blocks.insert(Tables().RainbowSpecialBlocksRandomMatch(block));
        return blocks;
    };
    // Both 0 and a listed block draw from the whole list; an unlisted one such as 203 stays
    // itself.
    EXPECT_EQ(turnsInto(0), (std::set{201, 202}));
    EXPECT_EQ(turnsInto(201), (std::set{201, 202}));
    EXPECT_EQ(turnsInto(203), std::set{203});
}

} // namespace
} // namespace game
