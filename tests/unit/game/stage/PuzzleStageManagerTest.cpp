// From the build of a stage to its last move. How it ends stands in PuzzleStageManagerEndTest.cpp.

#include "engine/audio/Audio.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "game/stage/popups/UIMissionFailedPopup.h"
#include "game/stage/popups/UIRegenLevelPopup.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "support/StageTest.h"

namespace game {
namespace {

using PuzzleStageManagerTest = StageTest;

// The goal is far out of reach, so no move in these tests wins the stage and only the phases
// change.
constexpr std::string_view kTwoPhases = "goals: 999 red\n bbg\n gyb\n ygy\n =====\n 111\n rrb\n bgy";
// The crates keep the drawn blocks apart from those that wait below.
constexpr std::string_view kStuck = "goals: crates\n rbr\n brb\n 111";

TEST_F(PuzzleStageManagerTest, TapsCountOnceTheGoalsHaveBeenAnnouncedAndNotDuringAPause) {
    // EnterStage returns while the goals are still being announced, which is the moment to check
    // here. Begin would already be past it.
    EnterStage({kNoMoveWins});
    ASSERT_TRUE(Shown<UIMissionAlarmPopup>());
    EXPECT_FALSE(Stage().TakesTaps());
    EXPECT_TRUE(Windows().QuitDialogLocked());

    WaitForMove();
    Settle();
    TapCell({0, 0});
    // The stage starts with nine moves, and the tap took one.
    EXPECT_EQ(Stage().CurrentLimit(), 8);

    Stage().OnPauseButtonPressed();
    UIStagePausePopup& pause = WaitFor<UIStagePausePopup>();
    EXPECT_FALSE(Stage().TakesTaps());
    pause.ClosePopup();
    EXPECT_TRUE(Stage().TakesTaps());
}

TEST_F(PuzzleStageManagerTest, NoTapCountsAfterTheLastMoveOrTheWinningOne) {
    // The first stage ends because its only move is used, the second because that move wins with
    // eight left.
    for (const DrawnStage& drawn : {DrawnStage{kNoMoveWins, 1}, DrawnStage{kOneMoveWins, 9}}) {
        Begin(drawn);
        Settle();
        TapCell({0, 0});
        // The taps go to two other cells in turn while the board is still busy with the end. None
        // of them may add a turn or lower the limit.
        for (int tap = 0; tap < 30; ++tap) TapCell({2 + tap % 2, 0});
        EXPECT_EQ(Board().CurrentTurnCount(), 1);
        EXPECT_EQ(Stage().CurrentLimit(), drawn.limit - 1);
    }
}

TEST_F(PuzzleStageManagerTest, TheLastFiveMovesHaveTheirOwnMusic) {
    const MusicSource& music = Audio::Get().Music();
    Begin({kNoMoveWins, 7});
    // Held on to, so that the clip can be compared after the limit has changed.
    const Asset<AudioClip> calm = music.Clip();
    ASSERT_TRUE(calm);
    // Six is the last value that keeps the calm music, and five the first that changes it.
    Stage().SetLimit(6);
    EXPECT_EQ(music.Clip(), calm);
    Stage().SetLimit(5);
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_NE(music.Clip(), calm);
}

TEST_F(PuzzleStageManagerTest, TheClockRunsOnlyInPlayAndTakesNoMoves) {
    EnterStage({kNoMoveWins, 30, LimitType::Time});
    // The end of a skill sets the clock going during play, but it must not do so during the
    // announcement.
    Stage().OnChangedBoostMode(BoosterModeType::ActionExit);
    ASSERT_TRUE(TickUntil([] { return Stage().TakesTaps(); }));
    EXPECT_EQ(Stage().CurrentLimit(), 30) << "not during the announcement";

    TickFor(1.5f);
    TapCell({0, 0});
    EXPECT_EQ(Board().CurrentTurnCount(), 1);
    // One whole second has passed and the tap took nothing, so 30 becomes 29.
    EXPECT_EQ(Stage().CurrentLimit(), 29);

    Stage().OnChangedBoostMode(BoosterModeType::ActionMode);
    TickFor(3);
    EXPECT_FALSE(Stage().TakesTaps());
    Stage().OnChangedBoostMode(BoosterModeType::ActionExit);
    // The second exit must not start a second clock beside the first.
    Stage().OnChangedBoostMode(BoosterModeType::ActionExit);
    // Half a second had run before the skill. If it were kept, 1.4 seconds would be over by now
    // and the limit would be 28. The second is counted afresh, so it falls only after 1.1.
    TickFor(0.9f);
    EXPECT_EQ(Stage().CurrentLimit(), 29) << "it stands while a skill acts, and then begins a whole second";
    TickFor(0.2f);
    EXPECT_EQ(Stage().CurrentLimit(), 28);

    Stage().OnPauseButtonPressed();
    TickFor(3);
    EXPECT_EQ(Stage().CurrentLimit(), 28);
}

TEST_F(PuzzleStageManagerTest, TheClockOfAStageThatWasLeftTakesNothingFromTheNext) {
    Begin({kNoMoveWins, 30, LimitType::Time});
    Stage().OnStageEnd();
    // This comes after the stage was left and must not wake its clock. A clock still running would
    // take about three from the nine moves of the next stage.
    Stage().OnChangedBoostMode(BoosterModeType::ActionExit);
    Begin({kNoMoveWins, 9});
    TickFor(3);
    EXPECT_EQ(Stage().CurrentLimit(), 9);
}

TEST_F(PuzzleStageManagerTest, ARestartBeginsWithTheWholeLimitAndNoScore) {
    Begin({kNoMoveWins, 1});
    PlayToTheEnd();
    // The loss is decided here but its popup isn't up yet, so the restart comes in between.
    ASSERT_TRUE(TickUntil([] { return Stage().IsEndGame(); }));
    Stage().RestartGame();
    WaitForMove();
    EXPECT_EQ(Stage().CurrentLimit(), 1);
    EXPECT_EQ(Stage().CurrentScore().score, 0);
    // Long enough for a popup still waiting from the lost try to turn up.
    TickFor(5);
    EXPECT_FALSE(Shown<UIMissionFailedPopup>()) << "the bad news of the last try";
}

TEST_F(PuzzleStageManagerTest, TheNextStageIsTheOneThatTheSaveNames) {
    Begin(10001);
    // Not the stage after 10001, so a manager that just counted on by one would build the wrong
    // level.
    Save().SetLastSelectStage(StageModeType::Normal, 10006);
    Stage().OnNextStageStart();
    WaitForMove();
    EXPECT_EQ(Board().CurrentLevel().id, 6);
    EXPECT_EQ(Stage().CurrentLimit(), TableStore::GetData<NormalStageTable>(10006)->limitValue);
}

TEST_F(PuzzleStageManagerTest, TheCameraMovesOnToTheNextPhaseAndPlayFollows) {
    Begin({kTwoPhases});
    Settle();
    TapCell({0, 4});
    // The change of phase is caught while the camera is still moving, when taps must not count.
    ASSERT_TRUE(TickUntil([] { return Stage().CurrentStageState() == StageState::PhaseTransStarted; }));
    EXPECT_FALSE(Stage().TakesTaps());
    WaitForMove();
    EXPECT_EQ(Stage().CurrentScroller()->CurrentPhaseNum(), 2);
}

TEST_F(PuzzleStageManagerTest, TimeThatRunsOutWhileTheCameraMovesStillEndsTheStage) {
    Begin({kTwoPhases, 30, LimitType::Time});
    // The camera is sent off first and the time cut to one second after it, so the clock runs out
    // on the way. The loss has to come all the same.
    Stage().NextPhase(2);
    Stage().SetLimit(1);
    WaitFor<UIMissionFailedPopup>();
}

TEST_F(PuzzleStageManagerTest, APhaseThatIsReachedWhilePlayStandsStillFollowsAfterwards) {
    Begin({kTwoPhases});
    Stage().OnPauseButtonPressed();
    // During a pause the phase is only remembered. The request for a third phase, which doesn't
    // exist, must not replace it.
    Stage().NextPhase(2);
    Stage().NextPhase(3); // There is none.
    EXPECT_EQ(Stage().CurrentStageState(), StageState::Paused);
    WaitFor<UIStagePausePopup>().ClosePopup();
    EXPECT_TRUE(TickUntil([] { return Stage().CurrentScroller()->CurrentPhaseNum() == 2; }));
}

TEST_F(PuzzleStageManagerTest, AStuckBoardSaysSoAndGetsNewColoursForFree) {
    EnterStage({kStuck});
    ASSERT_TRUE(TickUntil([] { return Shown<UIRegenLevelPopup>(); }));
    EXPECT_FALSE(Stage().TakesTaps());
    WaitForMove();
    Settle();
    EXPECT_FALSE(Shown<UIRegenLevelPopup>());
    // The new colours cost no move, and the count of tries is zero once the board can be played.
    EXPECT_EQ(Stage().CurrentLimit(), 9);
    EXPECT_EQ(Stage().ContinueRegenCount(), 0);
}

TEST_F(PuzzleStageManagerTest, ABoardThatStaysStuckIsLostWithoutAContinue) {
    PassTheGate();
    // The single block has crates on all sides, so no choice of colours can ever give it a
    // partner.
    EnterStage({"goals: crates\n 1r1\n 111"});
    // The wait is long because the board is given new colours up to the limit in the tables before
    // the stage is lost.
    ASSERT_TRUE(TickUntil([] { return Shown<UIMissionFailedPopup>(); }, 60));
    EXPECT_EQ(Stage().ContinueRegenCount(), Tables().SystemConf()->regenLimitCount);
}

} // namespace
} // namespace game
