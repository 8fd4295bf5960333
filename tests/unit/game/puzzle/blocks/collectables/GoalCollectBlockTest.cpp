/*
 * Small drawn boards show when a balloon leaves play: on rising to a cell with a post, and not
 * through a blast beside it. One that gets there after the stage has ended waits until the game
 * goes on.
 */
#include "support/ObstacleTest.h"

#include "game/puzzle/board/search/Placement.h"

namespace game {
namespace {

constexpr int kBalloon = 430;

using GoalCollectBlockTest = ObstacleTest;

TEST_F(GoalCollectBlockTest, OnlyTheBalloonThatRisesToAPostIsCollected) {
    Begin(WithoutRefill(LevelOf("rr $. \n ii ..", "goals: 2 balloons\n")));
    EXPECT_EQ(AllOf(kBalloon).size(), 2u) << "a post doesn't reach into the cell below it";
    Pop({0, 0});
    EXPECT_EQ(Shown(), ".1/..");
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(kBalloon, true), 1);
    EXPECT_EQ(mRound.flownToGoal, 3);
}

TEST_F(GoalCollectBlockTest, NoBlastHarmsIt) {
    BeginBare("i*i  .$.");
    EXPECT_FALSE(IsConcretableCoord(Board(), {0, 0})) << "a firm clone would take its place";
    Pop({1, 0});
    EXPECT_EQ(Shown(), "1.1");
}

TEST_F(GoalCollectBlockTest, APostReachedAfterTheEndCountsWhenThePlayerGoesOn) {
    Begin(WithoutRefill(LevelOf("rr $. \n ib ..", "goals: 2 red\n")));
    // This pop takes both reds of the goal, so the stage is over when the balloon comes up from
    // (0, 1) to the post.
    Pop({0, 0});
    ASSERT_TRUE(Board().IsStageEnd());
    EXPECT_EQ(AllOf(kBalloon).size(), 1u);

    mRound.state.Reset();
    Board().OnContinueGame();
    EXPECT_TRUE(AllOf(kBalloon).empty());
}

} // namespace
} // namespace game
