// Stages in the whole game, by taps. The controller's own cases stand in tests/unit/game/stage.

#include "engine/core/Files.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/lookups/StageTables.h"
#include "support/DrawnLevel.h"
#include "support/PlayTest.h"

namespace game {
namespace {

// Reaches the stage manager and the save through their instances on each call, so that no test
// keeps a reference to them over a `crash` step.
class Stages : public PlayTest {
protected:
    static PuzzleStageManager& Stage() { return *PuzzleStageManager::Instance(); }
    static CachingManager& Save() { return *CachingManager::Instance(); }

    // Two buttons are called `start`, one after the other, and the second needs a moment to
    // appear. On return the board takes taps, so a caller may move at once.
    static void StartFromTheLobby() {
        Tap("start");
        player::Wait(1);
        Tap("start");
        WaitUntil(play::StageTakesTaps);
    }
};

TEST_F(Stages, ANewPlayerWinsTheFirstAndGoesOnToTheSecond) {
    Begin();
    Play("enter; win");
    Tap("next");
    // The id shows that the second stage was chosen, the taps that its board is ready. Stage 10002
    // plays level 2.
    WaitUntil([] { return Stage().LastSelectedStage == 10002 && play::StageTakesTaps(); });
    EXPECT_EQ(Stage().CurrentPhaseBoard()->CurrentLevel().id, 2);
}

TEST_F(Stages, WhatTheResultWindowShowsOutlastsACrash) {
    Begin("--reached 8");
    Play("enter; win");
    // Noted while the result window is still open. The crash follows without a tap on it, so the
    // win has to be saved by then.
    const std::string goods = play::Goods();
    const int grade = Save().GetStageClearGrade(StageModeType::Normal, 10008);
    Play("crash; enter");
    EXPECT_EQ(play::Goods(), goods);
    EXPECT_EQ(Save().GetBestClearStageNormal(), 10008);
    EXPECT_EQ(Save().GetStageClearGrade(StageModeType::Normal, 10008), grade);
}

TEST_F(Stages, ACrashDuringTheCelebrationLosesNothing) {
    Begin("--reached 8");
    Play("enter");
    const int64_t gold = Save().GetGoldCount();
    // The red pair is all that the goal asks for, so the first listed move wins. The level has to
    // be replaced before the stage is started, since the board is made from it.
    Stage().ReplaceStage(StageTables::GetStageTable(StageModeType::Normal, 10008),
                         DrawnLevel("goals: 2 red\n rr\n gy"));
    StartFromTheLobby();
    Stage().CurrentPhaseBoard()->MakeMove(Stage().CurrentPhaseBoard()->ListMoves().front());
    // The crash comes as soon as the outcome is known, without waiting for the result window. Gold
    // and progress must be saved by this moment.
    WaitUntil([] { return Stage().GetOutcome() == Outcome::Won; });

    Play("crash; enter");
    EXPECT_GT(Save().GetGoldCount(), gold);
    EXPECT_EQ(Save().GetBestClearStageNormal(), 10008);
}

TEST_F(Stages, ARestartFromThePauseCostsOneHeartAndQuittingNoMore) {
    Begin("--reached 8");
    Play("enter");
    const int hearts = Save().GetTotalHeartCount();
    StartFromTheLobby();
    // `retry` leads to the start window again, hence the third tap.
    for (const char* button : {"pause", "retry", "start"}) Tap(button);
    WaitUntil(play::StageTakesTaps);
    for (const char* button : {"pause", "quit"}) Tap(button);
    WaitUntil(play::LobbyTakesTaps);
    // One heart for the first start and one for the retry. Quitting the second try takes no third.
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts - 2);
    EXPECT_FALSE(Stage().CurrentPhaseBoard());
}

TEST_F(Stages, ALevelFileIsPlayedPastTheGateAndBeginsAnewInsteadOfGoingHome) {
    const TemporaryFolder folder;
    const Path file = folder.Where() / "777.level";
    // Four rows of six cells. The width checked below comes from this drawing.
    ASSERT_TRUE(WriteFile(file, "goals: 20 red\n ......\n ......\n ......\n ......"));
    Begin("--level " + file.string());
    WaitUntil(play::StageTakesTaps);
    EXPECT_TRUE(UIUtils::IsNoticeLobbyOpen());
    EXPECT_EQ(Stage().CurrentPhaseBoard()->CurrentLevel().width, 6);
    EXPECT_EQ(Save().GetStageClearGrade(StageModeType::Normal, Stage().LastSelectedStage), 0) << "no star is lit yet";
    // Noted before the win, so that a full count of moves shows later that the level began anew.
    const int moves = Stage().CurrentLimit();

    Play("win");
    Tap("home");
    WaitUntil(play::StageTakesTaps);
    EXPECT_EQ(Stage().CurrentLimit(), moves);
}

TEST_F(Stages, ALevelFileThatIsRefusedEndsTheProgram) {
    const TemporaryFolder folder;
    const Path file = folder.Where() / "wide.level";
    ASSERT_TRUE(WriteFile(file, "goals: 20 red\n ..........\n .........."));
    // Has to stand before `Begin`, in which the file is already read and refused.
    AllowErrors();
    Begin("--level " + file.string());
    EXPECT_TRUE(player::HasQuit());
}

} // namespace
} // namespace game
