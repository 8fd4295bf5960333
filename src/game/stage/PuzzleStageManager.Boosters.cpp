/*
 * Switches the board's input, the range highlight and the countdown as a booster is aimed and
 * fired, and offers streak boosters in the lobby's normal stages. `mBoosterState` is what ties the
 * modes together: aiming sets it, leaving the aim clears it, and the highlight routine runs only
 * as long as it is set.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/events/booster/Booster.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "game/puzzle/board/view/BoosterHighlight.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/stage/skills/StartHelpers.h"
#include "game/stage/skills/UIStageEventBoosterPopup.h"

namespace game {

void PuzzleStageManager::OnChangedBoostMode(BoosterModeType boostMode, SkillCastingInput* castingState) {
    PuzzleBoard* board = CurrentPhaseBoard();
    if (!board) return;
    switch (boostMode) {
    case BoosterModeType::InputMode:
        mBoosterState = castingState;
        // A highlight routine left running would go on drawing its range each frame.
        mRangeRoutine.Stop();
        OnBoosterInputMode(*board, castingState);
        break;
    case BoosterModeType::InputExit:
        // An exit without an aim before it is ignored. Clearing the state also ends
        // `ShowBoosterRange` at its next frame.
        if (std::exchange(mBoosterState, nullptr)) OnBoosterInputMode(*board, nullptr);
        break;
    case BoosterModeType::ActionMode:
        // Time stands still while the booster acts; `ActionExit` starts it again with a whole
        // second.
        mCountdownRoutine.Stop();
        mHandlesInput = false;
        OnBoosterActionMode(*board, true);
        break;
    case BoosterModeType::ActionExit:
        // The stage may have ended during the action. `EndGame` has then switched off input and
        // countdown, and they must stay off.
        if (!IsInPlay()) break;
        RestartCountdown();
        mHandlesInput = true;
        OnBoosterActionMode(*board, false);
        break;
    case BoosterModeType::ShowRange:
        mBoosterState = castingState;
        mRangeRoutine.Stop();
        mRangeRoutine = StartRoutine(ShowBoosterRange());
        break;
    }
}

/// Blocks may still be rising into the range, or out of it.
Routine PuzzleStageManager::ShowBoosterRange() {
    // The board is looked up anew each frame, since it may change or go while the routine sleeps.
    while (mBoosterState && CurrentPhaseBoard()) {
        OnBoosterShowRangeMode(*CurrentPhaseBoard(), mBoosterState->GetExplosionList());
        co_await EndOfFrame();
    }
}

bool PuzzleStageManager::IsSkillActionAble() const {
    const PuzzleBoard* board = CurrentPhaseBoard();
    return board && !IsAtItsEnd() && board->CurrentlyHandleInput();
}

void PuzzleStageManager::SetAdViewBooster() const {
    if (PuzzleBoard* board = CurrentPhaseBoard()) ReplaceAnyBlock(*board, Settings().adBoostSpecialBlock);
}

void PuzzleStageManager::CanBoosterEventShow() const {
    if (LastStageType != StageModeType::Normal || !UIUtils::IsNoticeLobbyOpen()) return;
    const int step = BoosterStep();
    if (step > 0) UIStageEventBoosterPopup::OpenPopup(step, {});
}

} // namespace game
