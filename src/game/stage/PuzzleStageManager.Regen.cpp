/*
 * Recolors a board that has no move left, a limited number of times in each try. `StartRegenLevel`
 * pauses the stage, `RegenRoutine` waits for the board and opens the popup, and the popup's
 * callback starts the recoloring, whose end resumes play. `mIsRecoloring` is true for that whole
 * span, so that an ending can break it off.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/stage/popups/UIRegenLevelPopup.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

/// From the board's request to the popup, however long the board takes to become still.
constexpr float kSecondsBeforeRecoloring = 1;

} // namespace

void PuzzleStageManager::StartRegenLevel() {
    // A try that has reached its end is judged by the end check, stuck or not.
    if (!IsInPlay() || mState != StageState::Started || IsAtItsEnd()) return;
    // Pausing also turns away further requests, since only a started stage gets past the test
    // above.
    mState = StageState::Paused;
    const int regenLimit = OrBlank(GameTableManager::Instance()->SystemConf()).regenLimitCount;
    // With a limit of 2, counts 0 and 1 recolor and the third request loses the stage.
    if (mContinueRegenCount >= regenLimit) return LoseGame(0, 0);
    mIsRecoloring = true;
    mRegenRoutine = StartRoutine(RegenRoutine());
}

Routine PuzzleStageManager::RegenRoutine() {
    const Ref<PuzzleBoard> board = CurrentPhaseBoard();
    const Deadline earliest = Clock::Get().After(kSecondsBeforeRecoloring, Time::Game);
    co_await PuzzleYieldInstruction::WaitWhileApplyGravitySync(board);
    // If the board is still after 0.4 seconds, 0.6 more pass; if it takes 3, there is no further
    // wait.
    co_await Until([earliest] { return Clock::Get().Reached(earliest); });
    // Falling blocks may have opened a move meanwhile. Play then goes on and no recoloring is used
    // up.
    if (!board || !board->IsNeedRegenLevel()) {
        mIsRecoloring = false;
        co_return Resume();
    }

    ++mContinueRegenCount;
    const auto recolor = [this, board] {
        if (board && mIsRecoloring) board->OnStartRegenLevel([this] { EndRegenLevel(); });
    };
    auto* popup = UIManager::Instance()->OpenModalWindow<UIRegenLevelPopup>();
    if (popup) popup->OpenPopup(recolor, {});
    else recolor();
}

void PuzzleStageManager::EndRegenLevel() {
    StopRecoloring();
    CurrentPhaseBoard()->OnEndRegenLevel();
    Resume();
}

void PuzzleStageManager::StopRecoloring() {
    // Cleared before the popup is told to close: should `recolor` still be called, it finds the
    // flag down and leaves the board alone.
    mIsRecoloring = false;
    mRegenRoutine.Stop();
    if (auto* popup = UIManager::Instance()->FindUIWindow<UIRegenLevelPopup>(Inactive::Skip)) popup->CloseTrigger();
}

} // namespace game
