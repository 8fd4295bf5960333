/*
 * Checks which stages exist, which are open, and where the next reward box and the next character
 * wait. The open range comes from config and is narrowed by a schedule that is read against a
 * pretended clock. Claims come from an installed PlayerFacts, so they can change without loading
 * the tables again.
 */
#include "game/tables/PlayerFacts.h"
#include "game/tables/rows/StageRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using StageTablesTest = TablesTest;

TEST_F(StageTablesTest, EachModeHasItsOwnStages) {
    AddTable("stage_normal.csv", "index,limitValue,verirodId\n10001,25,3\n");
    AddTable("stage_special.csv", "index,limitValue\n20001,60\n");
    Load();
    EXPECT_EQ(Tables().GetStageTable(StageModeType::Normal, 10001)->limitValue, 25);
    EXPECT_EQ(Tables().GetStageTable(StageModeType::Challenge, 20001)->limitValue, 60);
    EXPECT_FALSE(Tables().GetStageTable(StageModeType::Challenge, 10001));
}

TEST_F(StageTablesTest, TheScheduleOpensStagesAndBeforeItAllAreOpen) {
    AddTable("config_BE.csv", "index,keyword,value\n1,mainStageRange,\"{10001,10099}\"\n");
    AddTable("stage_schedule.csv", "index,openStage,openTime\n1,10060,200\n2,10030,100\n");
    Load();
    // The rows stand out of time order on purpose. Before the first opening at 100 the end of the
    // configured range holds; from 100 on it is 10030, and from exactly 200 on 10060.
    for (const auto [seconds, highest] : {std::pair{50, 10099}, {100, 10030}, {199, 10030}, {200, 10060}}) {
        Clock::Get().PretendUtc(seconds * 1000);
        EXPECT_EQ(Tables().GetMaxStageIndex(), highest) << seconds;
    }
}

TEST_F(StageTablesTest, AShortRangeFallsBackToTheFirstStage) {
    EXPECT_EQ(Tables().GetStartStage(), 10001);
    AddTable("config_BE.csv", "index,keyword,value\n1,mainStageRange,{10005}\n");
    Load();
    EXPECT_EQ(Tables().GetStartStage(), 10005);
    // The range has a start but no end, so the end falls back to 10001, even though that lies
    // before the start.
    EXPECT_EQ(Tables().GetNormalMaxStage(), 10001);
}

TEST_F(StageTablesTest, TheRewardBoxMovesOnWithTheClaimsAndStaysOnTheLast) {
    struct Player : PlayerFacts {
        int GetClearGachaStage() const override { return claimed; }
        int claimed = 0;
    };
    auto facts = std::make_unique<Player>();
    // The reference is taken before Install takes over the pointer, so the claims can still be
    // changed below.
    Player& player = *facts;
    PlayerFacts::Install(std::move(facts));
    EXPECT_EQ(Tables().GetStageRewardStage(), 0);
    AddTable("stage_reward.csv", "index,stageIndex\n1,10030\n2,10010\n3,10020\n");
    Load();
    // The next box is the lowest stage above the claimed one, whatever the order of the rows;
    // after 10030 nothing is higher, so it stays there.
    for (const auto [claimed, next] : {std::pair{0, 10010}, {10010, 10020}, {10020, 10030}, {10030, 10030}}) {
        player.claimed = claimed;
        EXPECT_EQ(Tables().GetStageRewardStage(), next) << claimed;
    }
}

TEST_F(StageTablesTest, TheNextCharacterIsSoughtAmongOpenStagesWithoutAGap) {
    AddTable("config_BE.csv", "index,keyword,value\n1,mainStageRange,\"{10001,10006}\"\n");
    AddTable("stage_normal.csv", "index,verirodId\n10001,1\n10002,0\n10003,1\n10005,0\n10006,1\n10007,1\n");
    Load();
    // The distance counts from the first argument: after 10001 the next character is at 10003, so
    // 3. After 10003 the missing row 10004 ends the search, and after 10006 the range ends before
    // 10007.
    for (const auto [cleared, distance] : {std::pair{10001, 3}, {10003, -1}, {10004, 6}, {10006, -1}}) {
        EXPECT_EQ(Tables().GetNextVerirodStage(10000, cleared), distance) << cleared;
    }
}

} // namespace
} // namespace game
