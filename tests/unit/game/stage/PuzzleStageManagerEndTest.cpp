/*
 * Plays drawn stages to a win, a loss or an exit, and checks what is saved, what is shown and that
 * each outcome counts once. A win is settled in the save before the celebration and the result
 * window follow. A loss leads to an offer to continue or straight to the failure popup, depending
 * on whether the gate has been passed. Many tests repeat a call or restart the save on purpose, to
 * show that nothing is paid twice or kept only in memory.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/Messages.h"
#include "game/stage/commands/StageContinue.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/popups/UIMissionContinuePopup.h"
#include "game/stage/popups/UIMissionFailedPopup.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/stage/result/UIWindowGameResultNormal.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/BusyDisk.h"
#include "support/StageTest.h"

namespace game {
namespace {

class PuzzleStageManagerEndTest : public StageTest {
protected:
    /// The result of each try that has been settled.
    static std::vector<int> Results() {
        std::vector<int> results;
        for (const PlayLogData& play : Save().LogsCache().newPlays) results.push_back(play.result);
        return results;
    }

    // Works only on a stage drawn as kOneMoveWins. The board has to come to rest first, or the tap
    // might not count as a move.
    void MakeTheWinningMove() {
        Settle();
        TapCell({0, 0});
    }

    void WaitForTheWin() {
        ASSERT_TRUE(TickUntil([] { return Stage().GetOutcome() == Outcome::Won; }));
    }
};

TEST_F(PuzzleStageManagerEndTest, AWinIsOnTheDiskBeforeItIsCelebrated) {
    const int64_t gold = Save().GetGoldCount();
    Begin({kOneMoveWins, 5});
    MakeTheWinningMove();
    // Read before the win is decided, so that the bonus for the moves left can be told apart from
    // the score of the move itself.
    const int score = Stage().CurrentScore().score;
    WaitForTheWin();
    // One of five moves was used, so four are left and each adds the bonus.
    EXPECT_EQ(Stage().CurrentScore().score, score + 4 * Tables().SystemConf()->awardBonusScore);
    // Whatever is still there after the restart must have been written when the win was decided,
    // before any result window.
    RestartSave();
    EXPECT_EQ(Save().GetBestClearStageNormal(), 10001);
    EXPECT_GE(Save().GetGoldCount(), gold + Stage().CurrentStage()->gold + 4 * Tables().SystemConf()->fomulaGold);

    const std::vector<int> results = Results();
    ASSERT_TRUE(TickUntil([] { return Shown<UIWindowGameResultNormal>(); }));
    EXPECT_EQ(Results(), results) << "it is paid once";
}

TEST_F(PuzzleStageManagerEndTest, TheNightFallsWhileTheDiskIsBusyAndTheCelebrationWaits) {
    Begin({kOneMoveWins, 5});
    MakeTheWinningMove();
    {
        // The disk stays busy until the end of this block. The win is decided meanwhile, but the
        // award may not begin before the save is through.
        BusyDisk disk;
        WaitForTheWin();
        TickFor(2);
        EXPECT_FALSE(Board().CurrentlyAwarding());
    }
    Tick(2);
    EXPECT_TRUE(Board().CurrentlyAwarding());
}

TEST_F(PuzzleStageManagerEndTest, TheLastMoveCanWin) {
    Begin({kOneMoveWins, 1});
    MakeTheWinningMove();
    WaitFor<UIWindowGameResultNormal>();
}

TEST_F(PuzzleStageManagerEndTest, NothingLosesAWonStageOrPaysItTwice) {
    // The limit is three seconds and the loop below lasts ten, so the clock would run out in it if
    // the win had not stopped it.
    Begin({kOneMoveWins, 3, LimitType::Time});
    MakeTheWinningMove();
    WaitForTheWin();
    const int score = Stage().CurrentScore().score;
    for (int second = 0; second < 10; ++second) {
        Stage().OnChangedBoostMode(BoosterModeType::ActionExit);
        Stage().CheckEndGame();
        Stage().LoseGame(0, 0);
        Stage().StartRegenLevel();
        Stage().OnPauseButtonPressed();
        Stage().QuitStage();
        TickFor(1);
    }
    // One more request for the result must neither settle the win again nor change the score.
    Stage().OpenResultPopup(kStageWon);
    EXPECT_TRUE(Shown<UIWindowGameResultNormal>());
    EXPECT_EQ(Stage().CurrentScore().score, score);
    EXPECT_EQ(Results(), std::vector{1});
}

TEST_F(PuzzleStageManagerEndTest, NothingIsDecidedBehindThePausePopup) {
    PassTheGate();
    Begin({kNoMoveWins, 1});
    // The stage is out of moves, but the pause comes before the next tick, so the end is due and
    // not yet decided.
    Stage().SetLimit(0);
    Stage().OnPauseButtonPressed();
    Stage().CheckEndGame();
    TickFor(5);
    EXPECT_FALSE(Stage().IsEndGame());

    WaitFor<UIStagePausePopup>().ClosePopup();
    // Closing the popup doesn't set play going, because the end that was held back is decided now
    // and the offer follows.
    EXPECT_EQ(Stage().CurrentStageState(), StageState::Paused);
    WaitFor<UIMissionContinuePopup>();
}

TEST_F(PuzzleStageManagerEndTest, QuittingTwiceCountsOnceAndPlayDoesNotGoOn) {
    Begin({kNoMoveWins});
    Stage().OnPauseButtonPressed();
    UIStagePausePopup& pause = WaitFor<UIStagePausePopup>();
    Stage().QuitStage();
    Stage().QuitStage();
    // Closing this popup would usually let play go on. After a quit it must not.
    pause.ClosePopup();
    EXPECT_FALSE(Stage().TakesTaps());

    ASSERT_TRUE(TickUntil(IsInLobby));
    EXPECT_EQ(Results(), std::vector{-1});
    EXPECT_FALSE(Windows().QuitDialogLocked());
}

TEST_F(PuzzleStageManagerEndTest, EachContinueIsPaidOnceAndWrittenUntilNoneIsLeft) {
    const ContentsConfiguration& settings = *Tables().ContentsConf();
    PassTheGate();
    // At 9 a continue, 100 diamonds pay for eleven, so money is not what ends the loop.
    Save().AddItem(GoodsType::Diamond, 100);
    Begin({kNoMoveWins, 1});
    EXPECT_FALSE(Send(StageContinueMsg{10001, 9})) << "none is offered yet";

    for (int bought = 0; bought < settings.continueLimit; ++bought) {
        PlayToTheEnd();
        UIMissionContinuePopup& offer = WaitFor<UIMissionContinuePopup>();
        const int64_t diamonds = Save().GetDiamondCount();
        EXPECT_TRUE(Send(StageContinueMsg{10001, 9}));
        // The offer was used up by the message before, so the same message is refused and the
        // balance falls by 9 only once.
        EXPECT_FALSE(Send(StageContinueMsg{10001, 9}));
        offer.ClosePopup();
        RestartSave();
        EXPECT_EQ(Save().GetDiamondCount(), diamonds - 9);
        // The moves had run out, so the limit is now just what the continue added.
        EXPECT_EQ(Stage().CurrentLimit(), settings.continueExtraTurn);
    }
    PlayToTheEnd();
    WaitFor<UIMissionFailedPopup>();
}

TEST_F(PuzzleStageManagerEndTest, AContinueSetsTheClockGoingAgain) {
    PassTheGate();
    Begin({kNoMoveWins, 2, LimitType::Time});
    WaitFor<UIMissionContinuePopup>().ClosePopup();
    ASSERT_TRUE(Send(StageContinueMsg{10001, 0}));
    // Two whole seconds pass and the half second takes nothing yet.
    TickFor(2.5f);
    EXPECT_EQ(Stage().CurrentLimit(), Tables().ContentsConf()->continueExtraTime - 2);
}

TEST_F(PuzzleStageManagerEndTest, BeforeTheGateALossOffersNoContinueAndItsRetryIsFree) {
    const int hearts = Save().GetTotalHeartCount();
    Begin({kNoMoveWins, 1});
    PlayToTheEnd();
    WaitFor<UIMissionFailedPopup>();
    Stage().OpenResultPopup(AfterLoss::Retry, kStageLost);
    // The first choice holds. If this one counted too, the player would land in the lobby and the
    // wait for a move would fail.
    Stage().OpenResultPopup(AfterLoss::Home, kStageLost);

    WaitForMove();
    EXPECT_EQ(Stage().CurrentLimit(), 1);
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts);
    EXPECT_EQ(Results(), std::vector{0});
}

TEST_F(PuzzleStageManagerEndTest, PastTheGateARetryIsOfferedAndItsRefusalLeadsHome) {
    PassTheGate();
    Begin({kNoMoveWins});
    Stage().LoseGame(0, 0);
    WaitFor<UIMissionFailedPopup>().ClosePopup();
    // Here a retry opens the ready window instead of starting at once, so the player can still
    // refuse it.
    Stage().OpenResultPopup(AfterLoss::Retry, kStageLost);
    WaitFor<UIWindowStageReady>().OnClose();
    EXPECT_TRUE(TickUntil(IsInLobby));
}

} // namespace
} // namespace game
