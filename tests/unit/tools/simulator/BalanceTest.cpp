#include "simulator/Balance.h"

#include "game/tables/TableStore.h"
#include "simulator/StageReport.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"

namespace simulator {
namespace {

using Balancing = GameTest;

/// A hundred wins, each a move slower than the last.
Plays WinsFrom(int fewestMoves) {
    Plays plays;
    for (int i = 0; i < 100; ++i) plays.all.push_back({.isWon = true, .moves = fewestMoves + i, .score = 1000});
    return plays;
}

TEST_F(Balancing, TheLimitLetsThroughTheShareThatAStageAimsAt) {
    const Plays seeker = WinsFrom(21);
    const std::pair<int, int> percentWonByStage[] = {{2, 98},  {10, 90}, {11, 97}, {14, 89},
                                                     {15, 70}, {30, 54}, {40, 47}};
    for (const auto [stage, percent] : percentWonByStage)
        EXPECT_NEAR(100 * seeker.ShareWonWithin(SuggestMoves(stage, seeker, {})), percent, 0.01) << "stage " << stage;
}

TEST_F(Balancing, TheCarelessBotGetsItsShareAndAMargin) {
    const Plays seeker = WinsFrom(21);
    const Plays careless = WinsFrom(61);
    const std::pair<int, int> percentWonByStage[] = {{1, 96}, {10, 96}, {11, 80}, {15, 62}, {19, 80}, {20, 23}};
    for (const auto [stage, percent] : percentWonByStage) {
        EXPECT_NEAR(100 * careless.ShareWonWithin(SuggestMoves(stage, seeker, careless)), percent, 0.01)
            << "stage " << stage;
    }
}

TEST_F(Balancing, TheFirstStarLiesBelowEveryWinAndTheOthersRise) {
    const std::vector wins{5020, 1000, 4030, 2000, 3010};
    EXPECT_EQ(SuggestStarScores(2, 600, wins), (std::vector{550, 1000, 3000}));
    EXPECT_EQ(SuggestStarScores(3, 600, wins), (std::vector{550, 3000, 4000}));
    EXPECT_EQ(SuggestStarScores(3, 600, {}), (std::vector{550, 600, 650}));
}

TEST_F(Balancing, TheLeastWinIsWhatTheGoalsPay) {
    const std::pair<std::string, int> scoreByGoals[] = {
        {"crates, 15 blue", 2 * 100 + 15 * 20}, {"15 blue, 5000 points", 5000}, {"15 blue, 100 points", 15 * 20}};
    for (const auto& [goals, score] : scoreByGoals)
        EXPECT_EQ(LeastWinningScore(DrawnLevel("goals: " + goals + "\n 1...3\n .....\n .....")), score) << goals;
}

TEST_F(Balancing, NoStageCanBeWonWithoutAStar) {
    for (const RowRef<NormalStageTable>& stage : TableStore::Rows<NormalStageTable>()) {
        const Result<Level> level = LoadLevelOf(*stage);
        ASSERT_TRUE(level) << level.Reason();
        EXPECT_LE(stage->starScore.at(0), LeastWinningScore(*level)) << "stage " << stage->index;
    }
}

TEST_F(Balancing, TheReportNamesMissedAims) {
    const Plays wins = WinsFrom(1);
    StageReport report{.stage = kFirstNormalStage, .inForce = {90, {1000}}, .plays = {{Bot::Careless, wins}}};
    EXPECT_EQ(MissedAims({&report, 1}), "");

    report.inForce = {89, {1050}};
    EXPECT_EQ(MissedAims({&report, 1}), "Stage 1 is too hard: the careless bot won 89.0 %, and should win 90 %.\n"
                                        "Stage 1 was won with 1000 points, and without a star.\n");
}

TEST(Tuning, ChangesTwoCellsOfItsRowsAndNothingElse) {
    const Result<std::string> table = WithBalances("index,starScore,note,limitValue\n"
                                                   "1,\"{1,2,3}\",\"a, b\",5\n"
                                                   "2,\"{1,2,3}\",,5\n",
                                                   {{1, {17, {100, 200, 300}}}});
    EXPECT_EQ(*table, "index,starScore,note,limitValue\n1,\"{100,200,300}\",\"a, b\",17\n2,\"{1,2,3}\",,5\n");
    EXPECT_FALSE(WithBalances("index,gold\n1,5\n", {}));
}

} // namespace
} // namespace simulator
