#include "app/Session.h"
#include "app/stages/StageList.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/rows/StageRows.h"
#include "script/Player.h"
#include "script/Script.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/NoErrors.h"

namespace app {
namespace {

class Stages : public testing::Test {
protected:
    static StageList& List() { return *World::Get().FindFirst<StageList>(Inactive::Skip); }
    static Round& CurrentRound() { return *List().CurrentRound(); }
    static bool Plays(std::string_view script) { return PlayScript("steps", script); }

    static void Begin(std::string_view drawing, int moves) {
        List().Play(RoundPlan::ForLevel(DrawnLevel(drawing)).WithMoves(moves));
        ASSERT_TRUE(simulator::WaitForMoves(CurrentRound()));
    }

    static void TapCell(Cell cell) {
        player::Tap(PuzzleCamera::Instance()->WorldToScreen(CurrentRound().Board().Grid().GetTilePos(cell)));
    }

private:
    Session mSession{{.developerTools = false}};
};

TEST_F(Stages, WhoFollowsTheHandWinsTheFirstAndGoesOnToTheSecond) {
    const NoErrors noErrors;
    ASSERT_TRUE(Plays("gone \"Lumi’s Loft\"\n tap \"1\"\n until \"Stage 1\""));
    const SceneObject& hand = *List().Object().FindChild("guide/tapping", Depth::Descendants);
    for (int second = 0; second < 60 && !CurrentRound().IsEndGame(); ++second) {
        player::Wait(1);
        if (hand.IsActive()) player::Tap(UIRoot::Get().GetCamera().WorldToScreen(hand.WorldPosition()));
    }
    EXPECT_TRUE(Plays(R"(until "Well done!"
                         wait 1
                         tap "Next"
                         until "Stage 2"
                         back
                         until "Stages")"));
    EXPECT_FALSE(List().CurrentRound());
    EXPECT_TRUE(Plays("back\n until \"Leave the game?\"\n wait 1\n tap \"OK\"\n wait 1"));
    EXPECT_TRUE(player::HasQuit());
}

TEST(StagesAcrossRestarts, StarsAreKeptFromTheMomentOfTheWin) {
    const TemporaryFolder folder;
    const auto firstHasAStar = [] {
        const SceneObject& list = World::Get().FindFirst<StageList>(Inactive::Skip)->Object();
        return list.FindChild("stars", Depth::Descendants)->Children().At(0)->IsActive();
    };
    {
        const Session session({.player = folder.Where()});
        EXPECT_FALSE(firstHasAStar());
        StageList& list = *World::Get().FindFirst<StageList>(Inactive::Skip);
        list.Play(RoundPlan{RoundPlan::ForStage(StageModeType::Normal, kFirstNormalStage).stage,
                            DrawnLevel("goals: 2 red\n rrbb\n gygy")});
        Round& round = *list.CurrentRound();
        ASSERT_TRUE(simulator::WaitForMoves(round));
        player::Tap(PuzzleCamera::Instance()->WorldToScreen(round.Board().Grid().GetTilePos(Cell{0, 0})));
        ASSERT_TRUE(player::WaitForWords("Well done!", player::Words::Shown));
    }
    const Session session({.player = folder.Where()});
    EXPECT_TRUE(firstHasAStar());
}

TEST_F(Stages, TheListScrollsToTheLastAndComesBackThere) {
    const NoErrors noErrors;
    ASSERT_TRUE(Plays("gone \"Lumi’s Loft\"\n drag 540 1300 540 500 0.3\n wait 2"));
    for (int visit = 0; visit < 2; ++visit)
        ASSERT_TRUE(Plays("tap \"40\"\n until \"Stage 40\"\n back\n until \"Stages\"\n wait 1"));
}

TEST_F(Stages, TheLastMoveCanWinOrLose) {
    const NoErrors noErrors;
    Begin("goals: 2 red\n rrbb\n gygy\n ygyg", 1);
    TapCell({3, 0});
    TapCell({0, 0});
    ASSERT_TRUE(Plays("until \"Out of moves\"\n wait 1\n tap \"Try again\"\n gone \"Out of moves\"\n wait 2"));
    EXPECT_EQ(CurrentRound().CurrentScore().score, 0);
    TapCell({0, 0});
    EXPECT_TRUE(Plays("until \"Well done!\""));
}

TEST_F(Stages, ATimedStageCountsSecondsAndNoMoves) {
    const NoErrors noErrors;
    const StageTableBase timed{.limitType = LimitType::Time, .limitValue = 4};
    List().Play(RoundPlan{MakeRow<StageTableBase>(timed), DrawnLevel("goals: 99 red\n rrbb\n gygy\n ygyg")});
    player::Wait(1.2f);
    TapCell({0, 0});
    EXPECT_GT(CurrentRound().CurrentScore().score, 0);
    EXPECT_EQ(CurrentRound().CurrentLimit(), 3);
    EXPECT_TRUE(Plays("until \"Out of time\""));
}

TEST_F(Stages, AStuckBoardSaysSoAndGetsNewColoursForFree) {
    const NoErrors noErrors;
    // The crates keep the drawn blocks apart from those that wait below.
    List().Play(RoundPlan::ForLevel(DrawnLevel("goals: crates\n rbr\n brb\n 111")).WithMoves(9));
    ASSERT_TRUE(Plays("until \"Nothing to pop. New colours!\""));
    const auto moves = simulator::WaitForMoves(CurrentRound());
    EXPECT_TRUE(moves && !moves->empty());
    EXPECT_EQ(CurrentRound().CurrentLimit(), 9);
}

TEST_F(Stages, ALevelThatFailsToLoadSaysSoAndReturns) {
    List().Play(RoundPlan::ForStage(StageModeType::Normal, 10001));
    List().Play(RoundPlan::ForStage(StageModeType::Normal, 99));
    EXPECT_TRUE(Plays("until \"This stage can't be opened.\"\n until \"Stages\""));
    EXPECT_FALSE(PuzzleCamera::Instance());
}

} // namespace
} // namespace app
