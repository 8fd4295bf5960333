/*
 * Leads to a stage's result in three ways: after a wait on the board and a fixed delay, through a
 * banner whose closing starts the board's award, or straight to a result window.
 */
#include "game/stage/spare/OtherEndings.h"

#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageEndWindows.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/spare/UIStageAwardPopup.h"
#include "game/stage/spare/UIWindowGameResult.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kSecondsBeforeResult = 2.5f;
constexpr float kSecondsBeforeAward = 1;

} // namespace

Routine OpenWinPopupAsync() {
    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    co_await PuzzleYieldInstruction::WaitWhileApplyGravitySync(stage.CurrentPhaseBoard());
    co_await Seconds(kSecondsBeforeResult);
    stage.OpenResultPopup(kStageWon);
}

Routine OpenAwardPopup() {
    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    stage.OnChangeStageState(StageState::Paused);
    co_await Seconds(kSecondsBeforeAward);
    SoundManager::Instance()->StopBgmSound();
    // The banner may outlast the board, so the action holds a Ref and checks it when it runs.
    const auto award = [board = Ref<PuzzleBoard>(stage.CurrentPhaseBoard())] {
        if (board) board->AwardSpecialBlocks();
    };
    // If no popup opens, the award runs at once, so that the ending doesn't hang on a banner that
    // never closes.
    if (auto* popup = UIManager::Instance()->OpenModalWindow<UIStageAwardPopup>()) popup->OpenPopup(award);
    else award();
}

void CallBackStageEnd(AfterLoss afterLoss, const UIGameReultData& result, const std::function<void()>& callback) {
    if (result.mResult == kStageWon) UIManager::Instance()->OpenModalWindow<UIWindowGameResult>(result);
    else StageEndUIShow(afterLoss, result);
    // Runs right after the call that opens the result, not when the player closes it. It may be
    // empty.
    if (callback) callback();
}

} // namespace game
