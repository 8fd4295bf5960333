/*
 * Hands a finished or abandoned try over to what follows the stage, once only. Every way out
 * passes `HandOver`, which stops the try and marks it, so that a second call is refused. A win
 * settled during the celebration goes straight to its windows; other results are counted and sent
 * as a message.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/stage/StageEndWindows.h"
#include "game/stage/StageRewards.h"
#include "game/stage/commands/StageEnd.h"
#include "game/stage/commands/StageLogs.h"

namespace game {

/// False if the try has been handed over already, or is won and this would lose it.
bool PuzzleStageManager::HandOver(StageResult result) {
    if (mOutcome == Outcome::HandedOver || (mOutcome == Outcome::Won && result != kStageWon)) return false;
    // This sets the outcome to `HandedOver`, which is what makes the next call return false.
    StopTheTry();
    return true;
}

void PuzzleStageManager::OpenResultPopup(StageResult result) {
    OpenResultPopup(AfterLoss::Retry, result);
}

void PuzzleStageManager::OpenResultPopup(AfterLoss afterLoss, StageResult result) {
    if (!HandOver(result)) return;
    // A win found here was counted in `Celebrate`, so `CountTry` must not run for it again.
    if (const auto win = std::exchange(mWin, nullptr)) StageEndUIShow(afterLoss, *win);
    else Send(CountTry(afterLoss, result));
}

/// For a try that was played to its end.
StageEndMsg PuzzleStageManager::CountTry(AfterLoss afterLoss, StageResult result) const {
    ReportFirstTries("A732_Exp1Win", "A832_Exp2Win");
    if (LastStageType == StageModeType::Normal) CachingManager::Instance()->SetConsDefeat(result, LastSelectedStage);
    return {.mode = LastStageType,
            .IsHome = afterLoss == AfterLoss::Home,
            .stageId = LastSelectedStage,
            .result = result,
            .score = mScore->score,
            .eventScore = GetEventScore(mScore->score, mScoreAdd)};
}

void PuzzleStageManager::QuitStage() {
    // Refused once the stage is won, so quitting during the celebration can't turn the win into a
    // loss.
    if (!HandOver(kStageGivenUp)) return;
    Send(StageEndMsg{.mode = LastStageType, .IsHome = true, .stageId = LastSelectedStage, .result = kStageGivenUp});
}

} // namespace game
