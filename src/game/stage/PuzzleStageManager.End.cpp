/*
 * Judges whether the stage is over and leads to the celebration, the offer to continue or the
 * failure. `CheckEndGame` starts `EndCheck`, which waits until the board is still and then picks
 * `Celebrate`, `LimitContinueCheck` or a return to play. `LoseGame` is the other way in: it stops
 * that check and ends the try without an offer. All of them go through `EndGame`, which stops
 * input, countdown and music. Boards are held by Ref across the waits, as they may vanish
 * meanwhile.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/stage/commands/StageEnd.h"
#include "game/stage/popups/UIMissionContinuePopup.h"
#include "game/stage/popups/UIMissionFailedPopup.h"
#include "game/stage/screen/StageDusk.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using namespace PuzzleYieldInstruction;

constexpr float kSecondsBeforeCelebration = 1;
constexpr float kSecondsBeforeBadNews = 2.5f;
/// Of these, the piece that has ended the stage gets the first to show it.
constexpr float kSecondsOfTheBlow = 0.7f;

} // namespace

bool PuzzleStageManager::IsAtItsEnd() const {
    // The limit counts moves or seconds. Both halves can be true at once, and then the goals
    // decide: a last move that completes them wins.
    return mLimit < 1 || IsGoalsComplete();
}

void PuzzleStageManager::CheckEndGame() {
    if (!IsInPlay() || mState == StageState::PhaseTransStarted) return;
    // A check that has already paused the stage runs on; starting it afresh would begin its waits
    // again. Any other running check is replaced.
    if (mState == StageState::Paused && mCheckGameRoutine.IsRunning()) return;
    mCheckGameRoutine.Stop();
    mCheckGameRoutine = StartRoutine(EndCheck());
}

Routine PuzzleStageManager::EndCheck() {
    const Ref<PuzzleBoard> board = CurrentPhaseBoard();
    // If the limit runs out during the waits, the move that has used it up gets waits of its own.
    for (bool wasLimitOut = false; !wasLimitOut;) {
        // If the limit is 1 here and drops to 0 during the waits, this pass ends with false and
        // the loop goes round once more. The second pass notes true, waits again and, if the goals
        // are still open, leaves for `LimitContinueCheck`.
        wasLimitOut = mLimit < 1;
        if (IsAtItsEnd()) mState = StageState::Paused;
        if (wasLimitOut && !IsGoalsComplete()) co_await WaitGoalCollectBlock(board);
        co_await WaitWhileRegenSync(board);
        co_await WaitWhileApplyGravitySync(board);
        co_await While([this] { return mIsPausedByPlayer; });
        // The try may have been lost or have moved to another phase during the waits, and then
        // there is nothing left to judge.
        if (!IsInPlay() || mState == StageState::PhaseTransStarted) co_return;

        if (IsGoalsComplete()) {
            StartRoutine(Celebrate());
            co_return;
        }
        // There are moves or seconds left, perhaps added by a skill during the waits, so the pause
        // set above is taken back.
        if (mLimit > 0) co_return Resume();
    }
    StartRoutine(LimitContinueCheck());
}

void PuzzleStageManager::EndGame(Ending ending) {
    mState = StageState::Finished;
    mHandlesInput = false;
    mCountdownRoutine.Stop();
    SoundManager::Instance()->StopBgmSound();
    if (mIsRecoloring) StopRecoloring();
    if (PuzzleBoard* board = CurrentPhaseBoard()) {
        using BoardEnding = PuzzleBoard::Ending;
        // The board alone learns whether play may go on after this; everything above is the same
        // for both endings.
        board->OnEndGame(ending == Ending::StageIsOver ? BoardEnding::StageIsOver : BoardEnding::MayContinue);
    }
}

/// The board opens the result when its own show is over. Whoever closes the game before that has won all the same.
Routine PuzzleStageManager::Celebrate() {
    UpdateBonusScore(mLimit);
    EndGame(Ending::StageIsOver);
    mOutcome = Outcome::Won;
    mState = StageState::Paused;
    // The win is counted and settled now, before the show. `OpenResultPopup` later finds it in
    // `mWin` and shows it without counting it again.
    mWin = std::make_unique<UIGameReultData>(SettleStageEnd(CountTry(AfterLoss::Retry, kStageWon)));
    const Ref<PuzzleBoard> board = CurrentPhaseBoard();
    board->LetNightFall();
    co_await Seconds(kSecondsBeforeCelebration);
    // The show waits until the save has been written.
    co_await While([] { return CachingManager::Instance()->IsWriting(); });
    if (board) board->PlayClearAnimation();
}

Routine PuzzleStageManager::LimitContinueCheck() {
    EndGame(Ending::MayContinue);
    if (mScreen) mScreen->Dusk().Fall();
    co_await Seconds(kSecondsBeforeBadNews);
    // With a `continueLimit` of 3 the offer comes at counts 0, 1 and 2; after three continues the
    // next end is a failure.
    if (UIUtils::IsNoticeLobbyOpen() && mContinueCount < Settings().continueLimit) OpenContinuePopup();
    else OpenFailedPopup(0);
}

void PuzzleStageManager::LoseGame(float delay, int killedBossId) {
    if (!IsInPlay()) return;
    // A check still waiting could otherwise celebrate or offer to continue a try that is lost.
    StopCheckEndGame();
    EndGame(Ending::StageIsOver);
    StartRoutine(LoseRoutine(delay, killedBossId));
}

Routine PuzzleStageManager::LoseRoutine(float delay, int killedBossId) {
    co_await WaitWhileApplyGravitySync(CurrentPhaseBoard());
    // With a delay of 1 the dusk falls after 1.7 seconds and the popup follows 1.8 later, so the
    // whole is always the delay plus 2.5.
    co_await Seconds(delay + kSecondsOfTheBlow);
    if (mScreen) mScreen->Dusk().Fall();
    co_await Seconds(kSecondsBeforeBadNews - kSecondsOfTheBlow);
    // Counts all continues as used, so that none is left for a try lost this way.
    mContinueCount = Settings().continueLimit;
    OpenFailedPopup(killedBossId);
}

void PuzzleStageManager::OpenContinuePopup() {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIMissionContinuePopup>();
    if (!popup) return OpenResultPopup(AfterLoss::Retry, kStageLost);
    // `Continue` acts only while this is set, and clears it.
    mIsOfferingContinue = true;
    popup->OpenPopup(mContinueCount, mScroller->GetPhaseTotalGoalList(), *mScore);
}

void PuzzleStageManager::OpenFailedPopup(int killedBossId) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIMissionFailedPopup>();
    if (popup) popup->OpenPopup(killedBossId);
    else OpenResultPopup(AfterLoss::Retry, kStageLost);
}

void PuzzleStageManager::OnAwardSkipButtonPressed() {
    const Ref<PuzzleBoard> board = CurrentPhaseBoard();
    if (!board || !board->CurrentlyAwarding() || !mScreen) return;
    mScreen->ShowAwardSpecialSkipBtn(false);
    // The board may be gone when the frame has been shown, so the callback tests it again.
    mScreen->ShowStageFinishFrame(true, [board] {
        if (board) board->Conditions().AddPBCondition(PBCondiType::AwardSkiped);
    });
}

} // namespace game
