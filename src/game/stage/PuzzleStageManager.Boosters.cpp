#include "game/stage/PuzzleStageManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/view/BoosterHighlight.h"

namespace game {

void PuzzleStageManager::OnChangedBoostMode(BoosterModeType boostMode, SkillCastingInput* castingState) {
    PuzzleBoard* board = CurrentPhaseBoard();
    if (!board) return;
    switch (boostMode) {
    case BoosterModeType::InputMode:
        mBoosterState = castingState;
        OnBoosterInputMode(*board, castingState);
        break;
    case BoosterModeType::InputExit:
        if (std::exchange(mBoosterState, nullptr)) OnBoosterInputMode(*board, nullptr);
        break;
    case BoosterModeType::ActionMode:
        mCountdownRoutine.Stop();
        mHandlesInput = false;
        OnBoosterActionMode(*board, true);
        break;
    case BoosterModeType::ActionExit:
        if (!IsInPlay()) break;
        RestartCountdown();
        mHandlesInput = true;
        OnBoosterActionMode(*board, false);
        break;
    case BoosterModeType::ShowRange:
        mBoosterState = castingState;
        // LATER helpers: light up what the skill would hit, each frame while that changes (ShowBoosterRange).
        break;
    }
}

bool PuzzleStageManager::IsSkillActionAble() const {
    const PuzzleBoard* board = CurrentPhaseBoard();
    return board && !IsAtItsEnd() && board->CurrentlyHandleInput();
}

} // namespace game
