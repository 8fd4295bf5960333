/*
 * Tests the configuration files, whose rows each name a field and its value instead of filling a
 * row type. The first test follows good and doubtful rows into the settings and the problem list,
 * the second the time-outs derived from them.
 */
#include "game/tables/rows/ConfigurationRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using ConfigurationTablesTest = TablesTest;

// Keywords match despite case, so HeartMax sets heartMax. Of the three friendMax rows the 2
// remains, as the empty value behind it changes nothing. A list field takes a bare 7 as its one
// element, while a single field keeps only what stands before the first comma.
TEST_F(ConfigurationTablesTest, RowsSetFieldsByKeywordAndDoubtfulOnesAreNamed) {
    AddTable("config_BE.csv", "index,keyword,value\n1,awardBonusScore,1.5\n");
    AddTable("config_FE.csv", R"(index,keyword,value
1,HeartMax,5
2,heartRegen,"{5,6}"
3,continueCost,7
4,friendMax,1
5,friendMax,2
6,friendMax,
7,friendInviteFb,"Come, play"
8,vesselsReward,"{1,x}"
9,haertMax,9
)");
    Load();
    const ContentsConfiguration& contents = *Tables().ContentsConf();
    EXPECT_EQ(Tables().SystemConf()->awardBonusScore, 1.5f);
    EXPECT_EQ(contents.heartMax, 5);
    EXPECT_EQ(contents.heartRegen, 5);
    EXPECT_EQ(contents.continueCost, std::vector{7});
    EXPECT_EQ(contents.friendMax, 2);
    EXPECT_EQ(contents.friendInviteFb, "Come");
    EXPECT_EQ(contents.vesselsReward, (std::vector<uint16_t>{1, 0}));
    // Row n stands on line n + 1 because of the header.
    EXPECT_EQ(TakeProblems(),
              R"(tables/config_FE.csv:3, column value: heartRegen takes one value; all behind the first comma is lost.
tables/config_FE.csv:6, column keyword: line 5 sets friendMax too.
tables/config_FE.csv:7, column keyword: line 5 sets friendMax too.
tables/config_FE.csv:8, column value: friendInviteFb takes one value; all behind the first comma is lost.
tables/config_FE.csv:9, column value: "x" is no whole number.
tables/config_FE.csv:10, column keyword: "haertMax" is no setting of this file. Did you mean "heartMax"?
)");
}

TEST_F(ConfigurationTablesTest, TimeOutsHaveDefaultsAndLimits) {
    const auto timeOuts = [] {
        return std::array{Tables().WebRequestTimeOut(), Tables().ReWebRequestTimeOut(),
                          Tables().PlatformWebRequestTimeOut()};
    };
    Load();
    EXPECT_FALSE(Tables().ContentsConf());
    EXPECT_EQ(timeOuts(), (std::array{5, 8, 8}));

    // A value of -1 leaves the defaults in force, and 30 is cut to 10 for the platform only.
    for (const auto [set, expected] : {std::pair{-1, std::array{5, 8, 8}}, {3, {3, 3, 3}}, {30, {30, 30, 10}}}) {
        AddTable("config_FE.csv", fmt::format("index,keyword,value\n1,webRequestTimeOut,{0}\n"
                                              "2,reWebRequestTimeOut,{0}\n3,platformTimeOut,{0}\n",
                                              set));
        Load();
        EXPECT_EQ(timeOuts(), expected) << set;
    }
    // The override touches the first time-out alone; the others still come from the last file.
    Tables().OverrideWebRequestTimeOut(12);
    EXPECT_EQ(timeOuts(), (std::array{12, 30, 10}));
}

} // namespace
} // namespace game
