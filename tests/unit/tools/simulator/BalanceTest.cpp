/*
 * Feeds made-up plays to the balancing functions and checks the move limits, star scores and
 * advice that come out. The plays are built so that shares can be counted by hand: among a hundred
 * wins, each is one per cent. In the reports a win counts only within the 20 moves in force, so a
 * play with more moves is a miss. One test goes over the real stage table instead, and the last
 * one edits the text of a table.
 */
#include "simulator/Balance.h"

#include "game/tables/TableStore.h"
#include "simulator/StageReport.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace simulator {
namespace {

using Balancing = GameTest;

/// A hundred wins, each a move slower than the last.
Plays WinsFrom(int fewestMoves) {
    // The moves run from fewestMoves to fewestMoves + 99, so within that range a limit of n lets
    // through n - fewestMoves + 1 per cent.
    Plays plays;
    for (int i = 0; i < 100; ++i) plays.all.push_back({.isWon = true, .moves = fewestMoves + i, .score = 1000});
    return plays;
}

/// Wins that show no flaw.
Plays SoundPlays(size_t count = 10) {
    return {std::vector<Play>(count, {.isWon = true, .moves = 15, .score = 1000, .blocksPopped = 90})};
}

TEST_F(Balancing, TheLimitLetsThroughTheShareThatAStageAimsAt) {
    // These wins take 21 to 120 moves. The 70 % of stage 15 are therefore a limit of 90.
    const Plays seeker = WinsFrom(21);
    const std::pair<int, int> percentWonByStage[] = {{2, 98},  {10, 90}, {11, 97}, {14, 89},
                                                     {15, 70}, {30, 54}, {40, 47}};
    for (const auto [stage, percent] : percentWonByStage)
        EXPECT_NEAR(100 * seeker.ShareWonWithin(SuggestMoves(stage, seeker, {})), percent, 0.01) << "stage " << stage;
}

TEST_F(Balancing, TheCarelessBotGetsItsShareAndAMargin) {
    const Plays seeker = WinsFrom(21);
    const Plays careless = WinsFrom(61);
    // Careless wins take 61 to 160 moves. The 96 % of stage 1 are a limit of 156, above the 90 %
    // that the report asks for. At stage 20 a limit of 83 gives 23 %, and the seeker wins 63 %
    // with it.
    const std::pair<int, int> percentWonByStage[] = {{1, 96}, {10, 96}, {11, 80}, {15, 62}, {19, 80}, {20, 23}};
    for (const auto [stage, percent] : percentWonByStage) {
        EXPECT_NEAR(100 * careless.ShareWonWithin(SuggestMoves(stage, seeker, careless)), percent, 0.01)
            << "stage " << stage;
    }
}

TEST_F(Balancing, TheFirstStarLiesBelowEveryWinAndTheOthersRise) {
    const std::vector wins{5020, 1000, 4030, 2000, 3010};
    // Sorted, the wins are 1000, 2000, 3010, 4030 and 5020. The first star is 50 below the given
    // 600 whatever the wins are, and 3010 and 4030 come back as 3000 and 4000.
    EXPECT_EQ(SuggestStarScores(2, 600, wins), (std::vector{550, 1000, 3000}));
    EXPECT_EQ(SuggestStarScores(3, 600, wins), (std::vector{550, 3000, 4000}));
    EXPECT_EQ(SuggestStarScores(3, 600, {}), (std::vector{550, 600, 650}));
}

TEST_F(Balancing, TheLeastWinIsWhatTheGoalsPay) {
    // Two crates pay 100 each and a blue block 20. Of this sum and a goal in points the larger
    // counts: 5000 beats 300, and 300 beats 100.
    const std::pair<std::string, int> scoreByGoals[] = {
        {"crates, 15 blue", 2 * 100 + 15 * 20}, {"15 blue, 5000 points", 5000}, {"15 blue, 100 points", 15 * 20}};
    for (const auto& [goals, score] : scoreByGoals)
        EXPECT_EQ(LeastWinningScore(DrawnLevel("goals: " + goals + "\n 1...3\n .....\n .....")), score) << goals;
}

TEST_F(Balancing, NoStageCanBeWonWithoutAStar) {
    for (const RowRef<NormalStageTable>& stage : TableStore::Rows<NormalStageTable>()) {
        const Result<Level> level = LoadLevelOf(*stage);
        ASSERT_TRUE(level) << level.Reason();
        // This check lets the loop go on, so one run names each stage that breaks the rule.
        EXPECT_LE(stage->starScore.at(0), LeastWinningScore(*level))
            << "stage " << stage->index << " could be won without a star: ./test levels 400 --stages "
            << stage->index - kFirstNormalStage + 1 << " --stars";
    }
}

TEST_F(Balancing, TheReportNamesMissedAims) {
    StageReport report{.stage = kFirstNormalStage, .inForce = {20, {1000}}, .suggested = {25, {}}};
    const auto missedWith = [&report](size_t carelessWins) {
        Plays careless{std::vector<Play>(100, {.isWon = true, .moves = 20, .score = 1000})};
        // The plays from index carelessWins on now miss the limit of 20. Out of 100 plays, the
        // argument is thus the percentage won.
        for (Play& play : std::span(careless.all).subspan(carelessWins)) play.moves = 25;
        report.plays = {{Bot::Careless, careless}, {Bot::GoalSeeker, SoundPlays()}, {Bot::LargestGroup, {}}};
        return MissedAims({&report, 1});
    };
    EXPECT_EQ(missedWith(89), "") << "so little can be chance";

    // Each win scores 1000, which is enough for a star at 1000 but not for one at 1050.
    report.inForce.starScores = {1050};
    EXPECT_EQ(missedWith(84),
              "Stage 1 is too hard: the careless bot won 84 %, and should win 90 %. Try 25 moves, or --tune.\n"
              "Stage 1 was won with 1000 points, and without a star.\n");

    // The lambda holds a reference, so it fills in and judges this new report.
    report = {.stage = kFirstNormalStage + 29, .inForce = {20, {1000}}, .suggested = {25, {}}};
    EXPECT_THAT(missedWith(5), testing::StartsWith("Stage 30: that is a wall"));
}

TEST_F(Balancing, TheReportSaysWhatToTryBesideAFigureThatTellsOfAFlaw) {
    const auto adviceOn = [](int number, const Plays& seeker, int suggestedMoves = 20,
                             const Plays& careless = SoundPlays()) {
        // A star score of 0 is reached by every play here, so no line about stars mixes into the
        // advice.
        const StageReport report{
            .stage = kFirstNormalStage - 1 + number,
            .inForce = {20, {0}},
            .suggested = {suggestedMoves, {}},
            .plays = {{Bot::Careless, careless}, {Bot::GoalSeeker, seeker}, {Bot::LargestGroup, SoundPlays(25)}}};
        return MissedAims({&report, 1});
    };
    const Plays sound = SoundPlays();
    // Changes the first `plays` of the ten. With a pointer to a member one helper sets the counts
    // as well as isWon, where 0 means lost.
    const auto with = [&](auto member, int value, size_t plays) {
        Plays changed = sound;
        for (Play& play : std::span(changed.all).first(plays)) play.*member = value;
        return changed;
    };
    EXPECT_EQ(adviceOn(21, sound), "");
    EXPECT_EQ(adviceOn(21, with(&Play::blocksPopped, 30, 10)),
              "Stage 21: it is a slog. Try a colour less, or `drops:`.\n");
    EXPECT_THAT(adviceOn(21, with(&Play::moves, 4, 10)), testing::HasSubstr("luck on the last piece"));
    // The same wins in four moves that draw advice at stage 21 draw none at stage 19.
    EXPECT_EQ(adviceOn(19, with(&Play::moves, 4, 10)), "");
    // Plays of 30 moves miss the limit of 20. Two misses in ten are let pass here, three are not.
    EXPECT_EQ(adviceOn(19, with(&Play::moves, 30, 2)), "");
    EXPECT_THAT(adviceOn(19, with(&Play::moves, 30, 3)), testing::HasSubstr("luck on the last piece"));
    EXPECT_THAT(adviceOn(19, sound, 31, with(&Play::moves, 31, 10)),
                testing::StartsWith("Stage 19: it takes too long. Try smaller colour goals"));
    EXPECT_THAT(adviceOn(19, with(&Play::moves, 3, 10)), testing::HasSubstr("one blast wins it"));
    // One move more than the limit of 20 loses five of the ten plays.
    EXPECT_EQ(adviceOn(21, with(&Play::moves, 21, 5), 25),
              "Stage 21: the goal-seeker won 50 %, and should win about 97 %. Try 25 moves, or --tune.\n");
    EXPECT_THAT(adviceOn(23, sound), testing::HasSubstr("a goal that is a place"));
    EXPECT_THAT(adviceOn(21, with(&Play::moves, 45, 10), 50), testing::StartsWith("Stage 21: it takes too long"));
    EXPECT_EQ(adviceOn(21, with(&Play::isWon, false, 10), 0),
              "Stage 21: even in 120 moves the goal-seeker won 0 %, and the careless bot 100 %. Try fewer hits for a "
              "boss, or less of a goal.\n");
}

TEST(Tuning, ChangesTwoCellsOfItsRowsAndNothingElse) {
    // The quoted note with its comma must stay one cell, and row 2, for which no balance is given,
    // must keep its text.
    const Result<std::string> table = WithBalances("index,starScore,note,limitValue\n"
                                                   "1,\"{1,2,3}\",\"a, b\",5\n"
                                                   "2,\"{1,2,3}\",,5\n",
                                                   {{1, {17, {100, 200, 300}}}});
    EXPECT_EQ(*table, "index,starScore,note,limitValue\n1,\"{100,200,300}\",\"a, b\",17\n2,\"{1,2,3}\",,5\n");
    // Without the columns to change the call fails, even with no balance to enter.
    EXPECT_FALSE(WithBalances("index,gold\n1,5\n", {}));
}

} // namespace
} // namespace simulator
