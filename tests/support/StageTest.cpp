/*
 * Brings a stage to the point where a test can make moves, and plays it. `EnterStage` swaps a
 * drawn level in before the stage is built, and `Begin` then ticks the game until the board takes
 * a move. Waiting is done by ticking, with a limit, and running out of time throws, which ends the
 * test.
 */
#include "support/StageTest.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "support/DrawnLevel.h"

namespace game {

void StageTest::EnterStage(const DrawnStage& drawn) {
    // The row is copied and only its limit is changed, so everything else about the stage stays as
    // in the table.
    NormalStageTable row = *TableStore::GetData<NormalStageTable>(drawn.stage);
    row.limitType = drawn.limitType;
    row.limitValue = drawn.limit;
    PuzzleStageManager::Instance()->ReplaceStage(MakeRow<NormalStageTable>(row), DrawnLevel(drawn.drawing));
    EnterStage(drawn.stage);
}

void StageTest::PassTheGate() {
    ClearStages(CachingManager::ConvertStageNum(Tables().ContentsConf()->noticeLobbyOpen));
}

bool StageTest::IsInLobby() {
    return GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::LobbyScene;
}

void StageTest::Begin(int stageId) {
    EnterStage(stageId);
    WaitForMove();
}

void StageTest::Begin(const DrawnStage& drawn) {
    EnterStage(drawn);
    WaitForMove();
}

void StageTest::WaitForMove() {
    // A popup that is closing still keeps taps from the board.
    const auto isReady = [] {
        // A closing window is not the board's cover by state alone, so the search asks for windows
        // with `IsClose` too; the stage's own readiness is not enough.
        const bool isCovered = Windows().FindTopUI([](UIBaseWindow& window) { return window.IsClose(); });
        return !isCovered && Stage().AwaitsMove() && !Board().ListMoves().empty();
    };
    if (!TickUntil(isReady, kPatienceSeconds)) throw std::runtime_error("The stage takes no move.");
}

void StageTest::TapCell(Cell cell) {
    player::Tap(PuzzleCamera::Instance()->WorldToScreen(Board().Grid().GetTilePos(cell)));
}

void StageTest::PlayToTheEnd() {
    // The goals can be met with moves left, and the limit can run out without them, so either ends
    // the play.
    const auto isOver = [] { return Stage().CurrentLimit() < 1 || Stage().IsGoalsComplete(); };
    const auto hasMove = [] { return Stage().AwaitsMove() && !Board().ListMoves().empty(); };
    // The end is checked again after the wait, since the last move may have finished the stage and
    // then no further one may be made.
    while (TickUntil([&] { return isOver() || hasMove(); }, kPatienceSeconds) && !isOver())
        Board().MakeMove(Board().ListMoves().front());
    // Reached without an end only if the time ran out with neither an end nor a move.
    if (!isOver()) throw std::runtime_error("The stage takes no move.");
}

} // namespace game
