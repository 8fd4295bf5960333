/*
 * Makes a stage from a prefab and plays a level on it. `Begin` lays out the boards and, if that
 * has worked, goes on to `Start`; `Restart` resets the boards that are there and takes the same
 * path. Input reaches the board only after the scroller has called back from the start phase.
 */
#include "support/BoardRound.h"

#include "engine/core/Log.h"
#include "engine/scene/Prefab.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/tables/rows/StageRows.h"

namespace game {

BoardRound& BoardRound::Create() {
    SceneObject& stage = *Instantiate("boards/puzzle_stage", nullptr);
    auto& round = stage.Add<BoardRound>();
    round.mScroller = stage.FindBelow<PuzzleBoardScroller>(Inactive::Skip);
    round.state.SetBoardScroller(*round.mScroller);
    return round;
}

Level BoardRound::LevelOf(std::string_view drawing) {
    Result<Level> level = ReadLevelDrawing(drawing);
    if (!level) LogError("{}", level.Reason());
    return std::move(*level);
}

Result<> BoardRound::Begin(Level level) {
    Result<> made = mScroller->CreateBoards(*this, std::move(level), *this);
    if (made) Start();
    return made;
}

void BoardRound::Restart() {
    mScroller->ResetBoards();
    Start();
}

void BoardRound::Start() {
    // Cleared first, so that `Update` passes on no input until the callback below sets it again.
    hasStarted = false;
    mScroller->Reposition();
    state.Reset();
    state.InitLevel();
    mScroller->StartPhase([this] {
        hasStarted = true;
        Board().OnStartPhase(1);
        Board().OnStartGame();
    });
}

void BoardRound::CheckEndGame() {
    ++endChecks;
    // The exchange empties the function before it runs, so it runs once, and may itself set
    // `whenChecked` for the next check.
    if (whenChecked) std::exchange(whenChecked, {})();
}

RowRef<StageTableBase> BoardRound::CurrentStage() const {
    StageTableBase stage;
    stage.limitType = limitType;
    return MakeRow<StageTableBase>(stage);
}

void BoardRound::Update() {
    if (hasStarted && mScroller->CurrentBoard()) Board().HandleInput();
}

} // namespace game
