/*
 * Links the board's turn to its stage. BeginTurn clears the counts of one turn, PerformMove
 * charges for it, and ReportTile passes on what each broken piece means for goals and score.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/tables/rows/StageRows.h"

namespace game {

IPuzzleScreen* PuzzleBoard::CurrentPuzzleScreen() const {
    return mStage->CurrentScreen();
}

bool PuzzleBoard::IsStageEnd() const {
    return mStage->IsEndGame() || mStage->IsGoalsComplete();
}

void PuzzleBoard::BeginTurn() {
    mConsecutiveCascades = 0;
    mStage->ResetComplimentCount();
}

void PuzzleBoard::PerformMove() {
    ++mMovesBegun;
    const RowRef<StageTableBase> stage = mStage->CurrentStage();
    // Without a stage row the move is charged as on a stage limited by moves.
    if (!stage || stage->limitType == LimitType::Moves) mStage->SetLimit(mStage->CurrentLimit() - 1);
}

void PuzzleBoard::UpdateGameState(const Tile& tile) {
    if (IsStageEnd()) return;
    mStage->UpdateGameState(tile.BlockID(), tile.BaseID());
    if (mStage->IsGoalsComplete()) mStage->CheckEndGame();
}

void PuzzleBoard::ReportTile(Tile& tile) {
    // The tile's report may close the level, which renews mRound and empties this reference; the
    // score is then dropped. It is read beforehand, while the tile is sure to exist.
    const Ref<Lifetime> round = mRound;
    const int score = tile.GetScore();
    tile.UpdateGameState();
    if (round) ReportScore(score);
}

void PuzzleBoard::ReportScore(int score) {
    if (score > 0) mStage->UpdateScore(score);
    if (IPuzzleScreen* screen = CurrentPuzzleScreen()) screen->UpdateGoals(mStage->CurrentScore());
}

} // namespace game
