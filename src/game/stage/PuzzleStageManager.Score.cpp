/*
 * Keeps the try's score, goal counts and compliment count in the shared `mScore`, and shows the
 * score and the compliments on the stage screen. `mScore` is changed first, and the screen, if
 * there is one, then gets the new total and not the difference. `StartGame` calls
 * `ScoreEventCheck` before the first phase starts, so the percentage is set before the first move.
 */
#include "game/stage/PuzzleStageManager.h"
#include "game/ads/AdManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/tables/lookups/Indexing.h"

namespace game {

// Starts from zero, so percentages don't pile up over several tries. The two sources add up, and
// the cast drops fractions: an event's 10 and a boost of 0.255 give 10 + 25 = 35.
void PuzzleStageManager::ScoreEventCheck() {
    mScoreAdd = 0;
    if (UIUtils::IsNoticeLobbyOpen()) mScoreAdd += CachingManager::Instance()->GetEventFirstParam(LimitedEvent::SCORE);
    if (AdManager::Instance()->UsePlayReward(AdApiType::STAGE_SCORE))
        mScoreAdd += static_cast<int>(Settings().adBoostScoreProb * 100);
}

void PuzzleStageManager::UpdateScore(int score) {
    mScore->score += score;
    if (mScreen) mScreen->SetScore(mScore->score);
}

// The caller gets the bonus alone, while the screen gets the total that already contains it.
int PuzzleStageManager::UpdateBonusScore(int turnCount) {
    const int bonus = CalcStageClearBonusScore(turnCount);
    mScore->score += bonus;
    if (mScreen) mScreen->SetBonusScore(mScore->score, turnCount);
    return bonus;
}

std::vector<int> PuzzleStageManager::GetStarScore() const {
    return OrBlank(FindStage(LastStageType, LastSelectedStage)).starScore;
}

void PuzzleStageManager::UpdateGameState(int blockID, int baseID) {
    mScore->GoalCollectCount(blockID, baseID);
}

// Without a board nothing counts as complete, so a stage that isn't built can't pass for won.
bool PuzzleStageManager::IsGoalsComplete() const {
    const PuzzleBoard* board = CurrentPhaseBoard();
    return board && mScore->CheckCollectGoalsComplete(board->CurrentLevel());
}

void PuzzleStageManager::ShowCompliment() {
    if (mScreen) mScreen->SetCompliment(mScore->currentComplimentCount);
}

void PuzzleStageManager::UpdateCompliment(int consecutiveCount) {
    mScore->consecutiveMaxCombo = consecutiveCount;
}

void PuzzleStageManager::ResetComplimentCount() {
    mScore->currentComplimentCount = 0;
}

void PuzzleStageManager::AddComplimentCount() {
    ++mScore->currentComplimentCount;
}

void PuzzleStageManager::SubComplimentCount() {
    --mScore->currentComplimentCount;
}

} // namespace game
