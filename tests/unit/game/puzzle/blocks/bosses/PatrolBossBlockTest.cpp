/*
 * Follows the bosses that walk along a line: first the bare route, then walkers on a board. Each
 * step may paint, eat or spoil pieces, wait before a firm one or be held up by a hit. For the
 * muncher, the ghost and the jelly the walk can end the stage, which the tests read from
 * mRound.lostTo.
 */
#include "game/puzzle/blocks/bosses/GromletBossBlock.h"
#include "support/BossTest.h"

namespace game {
namespace {

using PatrolBossBlockTest = BossTest;

TEST(PatrolTest, ItGoesToAndFro) {
    struct Case {
        Cell start;
        Cell end;
        std::vector<Cell> steps;
    };
    // The first route turns back at its end, 2,1. In the second the ends differ in both
    // directions, and only the column changes: 0,1 to 1,1 and back. In the third there is nowhere
    // to go, so the step stays in place.
    for (const auto& [start, end, steps] : std::vector<Case>{
             {{2, 3}, {2, 1}, {{2, 2}, {2, 1}, {2, 2}, {2, 3}, {2, 2}}},
             {{0, 1}, {1, 4}, {{1, 1}, {0, 1}, {1, 1}}},
             {{1, 1}, {1, 1}, {{1, 1}}},
         }) {
        Patrol patrol(start, end);
        std::vector<Cell> walked;
        // Each answer is the starting point of the next question, as it is for a boss that has
        // taken its step.
        for (Cell cell = start; walked.size() < steps.size();) walked.push_back(cell = patrol.NextStep(cell));
        EXPECT_EQ(walked, steps);
    }
}

TEST_F(PatrolBossBlockTest, TheCrabPaintsItsFourNeighboursAfterAStep) {
    BeginWith("crab, to 2,1", "rbgr \n Ay*b \n g1rg");
    LetItAct();
    // The 1 in the middle is the crab, the one below it a crate that stays unpainted. The other
    // three neighbours turn to p, among them the block now in the cell the crab left.
    EXPECT_EQ(Shown(), "rpgr/p1pb/g1rg");
    EXPECT_EQ(At({1, 1}), mBoss.Get());
}

TEST_F(PatrolBossBlockTest, AWalkerWaitsBeforeAnythingFirm) {
    BeginWith("crab, to 2,0", "A1r");
    LetItAct();
    EXPECT_EQ(mBoss->GetCell(), (Cell{0, 0}));
    Strike(At({1, 0}));
    // The refused step is not lost: with the crate gone the walker takes it.
    LetItAct();
    EXPECT_EQ(mBoss->GetCell(), (Cell{1, 0}));
}

TEST_F(PatrolBossBlockTest, AHitStunsATinHatUntilItsNextStep) {
    for (const std::string_view boss : {"muncher, to 0,3, eats 9 red", "ghost, to 0,3", "jelly, to 0,3"}) {
        SCOPED_TRACE(boss);
        BeginWith(boss, "A \n b \n g \n y");
        // A strike before each of five turns keeps the boss in row 0. The act after them comes
        // without a strike, so it steps and the stun ends.
        for (int move = 0; move < 5; ++move) {
            Strike(mBoss);
            EndTurn();
        }
        Settle();
        ASSERT_TRUE(mBoss);
        EXPECT_TRUE(mBoss->IsStun());
        EXPECT_EQ(mBoss->GetCell().y, 0);
        LetItAct();
        EXPECT_FALSE(mBoss->IsStun());
        EXPECT_EQ(mBoss->GetCell().y, 1);
        mBoss = nullptr;
    }
}

TEST_F(PatrolBossBlockTest, TheMuncherEatsAllAroundItAndEndsTheStageWhenItHasItsFill) {
    BeginWith("muncher, to 1,2, eats 3 red", "gAg \n rbr \n yyg \n rgb");
    const auto& muncher = dynamic_cast<GromletBossBlock&>(*mBoss);
    LetItAct();
    // This counts what is still to be eaten: 3 less the two reds beside 1,1. Four of the twelve
    // pieces are gone, and eating them scores nothing.
    EXPECT_EQ(muncher.CollectBlockCount(), 1);
    EXPECT_EQ(Grid().GetAvailableCenterTiles().size(), 8U);
    EXPECT_EQ(mRound.state.score, 0);
    EXPECT_TRUE(mRound.lostTo.empty());

    LetItAct();
    EXPECT_EQ(mRound.lostTo, std::vector{mBoss->BlockID()});
}

TEST_F(PatrolBossBlockTest, NoTapCountsDuringTheGhostsLastStepWhichEndsTheStage) {
    BeginWith("ghost, to 0,2", "Ab \n rg \n by");
    Provoke();
    EXPECT_TRUE(Board().CurrentlyHandleInput());
    Settle();
    Provoke();
    // Midway through the second and last step taps are already refused, but the stage is not lost
    // until the step is over.
    Tick(25);
    EXPECT_FALSE(Board().CurrentlyHandleInput());
    EXPECT_TRUE(mRound.lostTo.empty());
    Settle();
    EXPECT_EQ(mRound.lostTo, std::vector{mBoss->BlockID()});
}

TEST_F(PatrolBossBlockTest, GoalsMetDuringTheLastStepSaveTheStage) {
    BeginWith("ghost, to 0,1", "Ab \n rg");
    Provoke();
    // The route has one step, so the goals are met while the last one is under way. That must win
    // over the arrival.
    for (int i = 0; i < 999; ++i) mRound.UpdateGameState(kRed, kRed);
    Settle();
    EXPECT_TRUE(mRound.lostTo.empty());
}

TEST_F(PatrolBossBlockTest, TheJellySpoilsOneBombAtEachStepButItsLast) {
    BeginWith("jelly, to 0,3", "A*b \n rg* \n b*r \n *yg");
    // Three steps for four bombs: the first two each turn one bomb into a crate, the third ends
    // the stage and leaves both counts as they were.
    for (const int crates : {1, 2, 2}) {
        LetItAct();
        EXPECT_EQ(CountOf(kCrate), crates);
        EXPECT_EQ(CountOf(kBomb), 4 - crates);
    }
    EXPECT_EQ(mRound.lostTo, std::vector{mBoss->BlockID()});
}

} // namespace
} // namespace game
