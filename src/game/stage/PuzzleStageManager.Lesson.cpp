/*
 * Holds the board still while a stage's opening lesson runs and lets it go afterwards.
 * `HoldBoardForLesson` freezes the tiles as the try begins, `LessonRoutine` blocks input and
 * countdown and starts the lesson, and `ReleaseFromLesson` undoes both.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/tutorial/TutorialManager.h"

namespace game {

const StageTableBase* PuzzleStageManager::StageWithLessons() const {
    // A replaced stage gives null, since the lessons were made for the level it no longer has.
    return mStage && !mReplacements.contains(mStage->index) ? mStage.Get() : nullptr;
}

void PuzzleStageManager::HoldBoardForLesson() {
    if (TutorialManager::IsTutorialFreezeStage(StageWithLessons())) CurrentPhaseBoard()->SetTileHoldSimulate(true);
}

Routine PuzzleStageManager::LessonRoutine() {
    constexpr float kSecondsBeforeLesson = 0.1f;
    // A quick tap would pop what the lesson is about to show.
    const bool isDue = static_cast<bool>(TutorialManager::DueAtStartOf(StageWithLessons()));
    // Borrows the booster's mode, which stops the input and the countdown; `ActionExit` brings
    // both back.
    if (isDue) OnChangedBoostMode(BoosterModeType::ActionMode);
    co_await Seconds(kSecondsBeforeLesson, Time::Real);
    co_await While([this] { return mIsPausedByPlayer; });

    const Ref<Lifetime> round = CurrentPhaseBoard()->Round();
    TutorialManager::Instance()->StageStartTutorial(StageWithLessons(), [this, round, isDue] {
        if (!round || !IsInPlay()) return;
        // Tiles may be held though no lesson is due, so either reason is enough to release the
        // board.
        if (isDue || CurrentPhaseBoard()->IsHoldingTiles()) ReleaseFromLesson();
        CanBoosterEventShow();
    });
}

void PuzzleStageManager::ReleaseFromLesson() {
    PuzzleBoard* board = CurrentPhaseBoard();
    if (board && board->IsHoldingTiles()) board->SetTileHoldSimulate(false);
    OnChangedBoostMode(BoosterModeType::ActionExit);
}

} // namespace game
