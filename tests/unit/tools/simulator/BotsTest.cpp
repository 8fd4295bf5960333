/*
 * Puts the bots before small drawn levels and checks what they choose. Two of the tests start a
 * round, wait for its moves and ask `Choose` for one, with a seeded random source so that runs
 * repeat. The other plays a whole round and looks at its result.
 */
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"

namespace simulator {
namespace {

struct Choice {
    std::string name;
    std::string drawing;
    // Column and row, counted from 0 at the top left.
    Cell best;
};

class GoalSeeking : public GameTest, public testing::WithParamInterface<Choice> {};

TEST_P(GoalSeeking, TapsTheBestSpecial) {
    // The two rows added below hold no equal neighbours, so they add no group to choose.
    const std::string drawing = "goals: crates\n" + GetParam().drawing + "\n bybyb\n ybyby";
    Round& round = **Round::Start(RoundPlan::ForLevel(DrawnLevel(drawing)));
    const Result<std::vector<PuzzleMove>> moves = WaitForMoves(round);
    ASSERT_TRUE(moves) << moves.Reason();

    Random whim(1);
    const PuzzleMove& move = Choose(Bot::GoalSeeker, round, *moves, whim);
    EXPECT_EQ(round.Board().Grid().NearestCell(move.tapped->GetPosition()), GetParam().best);
}

const Choice kChoices[] = {
    {"TheEndOfAPairWhoseCrossHits", "rg!gr\n 1r-r1\n rgrgr", {2, 1}},
    {"TheStartOfAChain", "1rgr1\n !g-g!\n grgrg", {2, 1}},
    {"ABlastOnACrateOverOneBesideThree", "1r1r1\n rg-gr\n grgrg\n 1g-gr", {2, 3}},
};

INSTANTIATE_TEST_SUITE_P(, GoalSeeking, testing::ValuesIn(kChoices), [](const auto& each) { return each.param.name; });

using LastMove = GameTest;

TEST_F(LastMove, ABalloonThatItSetsFreeStillCounts) {
    const Level level = DrawnLevel("goals: balloon\n r $\n r\n r\n 1\n i\n b\n g");
    // The round has a single move, so the win must come from what that move sets going.
    EXPECT_TRUE(PlayRound(**Round::Start(RoundPlan::ForLevel(level).WithMoves(1)), Bot::LargestGroup, 1).isWon);
}

using CarelessBot = GameTest;

TEST_F(CarelessBot, SeesTheBestMoveHalfOfTheTimeAndTapsAtRandomOneMoveInFour) {
    Round& round =
        **Round::Start(RoundPlan::ForLevel(DrawnLevel("goals: 9 red\n rrrgg\n bbyyb\n ggbby\n yrgrb\n rgrgr")));
    const Result<std::vector<PuzzleMove>> moves = WaitForMoves(round);
    ASSERT_TRUE(moves) << moves.Reason();
    Random whim(1);
    const PuzzleMove* best = &Choose(Bot::GoalSeeker, round, *moves, whim);

    constexpr int kTries = 4000;
    double hits = 0;
    // `Choose` answers a reference into `moves`, so equal addresses mean the same move.
    for (int i = 0; i < kTries; ++i) hits += &Choose(Bot::Careless, round, *moves, whim) == best;
    // Three moves in four are considered and find the best half of the time; the fourth is a blind
    // pick among all. With ten moves that would be 0.375 + 0.025 = 0.4.
    EXPECT_NEAR(hits / kTries, 0.75 / 2 + 0.25 / static_cast<double>(moves->size()), 0.025);
}

} // namespace
} // namespace simulator
