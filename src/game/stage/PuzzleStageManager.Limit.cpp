/*
 * Keeps the limit of a stage, which is moves or, in a timed stage, seconds. Moves come through
 * `SetLimit`, which logs what was used and plays the warning; the countdown, gifts and bought
 * continues log for themselves and go straight to `ShowLimit`.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/save/Settings.h"
#include "game/stage/StageMusic.h"
#include "game/stage/screen/StageDusk.h"
#include "game/stage/screen/UIRemainTunAndScore.h"
#include "game/stage/screen/UIWindowStageScreen.h"

namespace game {
namespace {

constexpr int kFewMovesSound = 100;
constexpr int kLastMovesMusic = 52;
constexpr float kGiftSeconds = 0.15f;

} // namespace

bool PuzzleStageManager::IsTimed() const {
    return mStage && mStage->limitType == LimitType::Time;
}

void PuzzleStageManager::ShowLimit(int limit) {
    mLimit = limit;
    if (mScreen) mScreen->SetLimit(limit);
}

void PuzzleStageManager::SetLimit(int limit) {
    const int left = std::max(limit, 0);
    const PuzzleBoard* board = CurrentPhaseBoard();
    // Logs the clamped difference: going from 3 to -1 counts as 3 used. What drops while the board
    // is awarding isn't counted.
    if (board && !board->CurrentlyAwarding()) LogManager::GetLogValue().UseLimitAdd(mLimit - left);
    // Both tests together catch only the step across the mark, so the sounds don't start again
    // with each further move.
    if (left <= kFewMoves && mLimit > kFewMoves) {
        SoundManager::PlaySound(kFewMovesSound);
        SoundManager::Instance()->StopBgmSound();
        SoundManager::PlaySound(kLastMovesMusic);
    }
    ShowLimit(left);
}

void PuzzleStageManager::SkillAddTurn(int count, Callback finishCallBack) {
    LogManager::GetLogValue().AdditionalLimitAdd(count);
    // `SetLimit` would log a gift as negative use.
    ShowLimit(mLimit + count);
    DelayAction(kGiftSeconds, std::move(finishCallBack));
}

void PuzzleStageManager::Continue() {
    // Without an open offer this does nothing, so a second press can't buy twice.
    if (!std::exchange(mIsOfferingContinue, false)) return;
    ++mContinueCount;
    mState = StageState::Started;
    mOutcome = Outcome::Playing;
    mHandlesInput = true;

    const ContentsConfiguration& settings = Settings();
    const int bought = IsTimed() ? settings.continueExtraTime : settings.continueExtraTurn;
    LogManager::GetLogValue().BuyLimitAdd(bought);
    if (mScreen) mScreen->Dusk().Lift();
    // Replaces the limit instead of adding to it. It has to come before the countdown, which would
    // find no seconds left and go straight to the end check.
    ShowLimit(bought);
    RestartCountdown();
    CurrentPhaseBoard()->OnContinueGame();
    if (GetBgmSound(mStage.Get()) != 0) SoundManager::PlaySound(kLastMovesMusic);
}

/// The next second is a whole one.
void PuzzleStageManager::RestartCountdown() {
    mCountdownRoutine.Stop();
    if (IsTimed()) mCountdownRoutine = StartRoutine(Countdown());
}

Routine PuzzleStageManager::Countdown() {
    while (mLimit > 0) {
        co_await Seconds(1);
        LogManager::GetLogValue().UseLimitAdd(1);
        ShowLimit(mLimit - 1);
    }
    // No move may follow when time runs out, so the countdown asks for the check itself.
    CheckEndGame();
}

} // namespace game
