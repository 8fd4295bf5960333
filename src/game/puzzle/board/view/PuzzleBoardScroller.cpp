/*
 * Creates the board of a stage, removes it, and moves the camera between its phases.
 * `CreateBoards` loads a level into a new board, after which `OnOpenLevel` notes a camera height
 * for each phase in `mPhaseAnchors`. `Reposition` puts the camera at the last phase, and
 * `StartPhase` leads it back to the first. `OnChangePhase` then goes forward as the phases are
 * played. Phase numbers count from 1, the anchors from 0.
 */
#include "game/puzzle/board/view/PuzzleBoardScroller.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/rows/StageRows.h"

namespace game {
namespace {

constexpr std::string_view kBoardTemplate = "boards/puzzle_game_board.prefab";

} // namespace

DESCRIBE(PuzzleBoardScroller) {}

PuzzleBoard* PuzzleBoardScroller::CurrentBoard() const {
    return mBoard.Get();
}

int PuzzleBoardScroller::CurrentPhaseNum() const {
    return mBoard ? mBoard->GetCurrentPhaseNum() : 1;
}

Result<> PuzzleBoardScroller::CreateBoards(IPuzzleStage& stage, IPuzzleWorld& world) {
    // The old board goes even if no new level can be loaded, so a failure leaves none behind.
    RemoveBoard();
    const RowRef<StageMapTable> map = stage.CurrentMap();
    if (!map || map->mapId.empty()) return Fail("The stage names no level.");
    Result<Level> level = LoadLevelFile(map->mapId.front());
    return level ? CreateBoards(stage, std::move(*level), world) : level.Why();
}

Result<> PuzzleBoardScroller::CreateBoards(IPuzzleStage& stage, Level level, IPuzzleWorld& world) {
    RemoveBoard();
    SceneObject* object = SceneObjectFactory::CreateObject(kBoardTemplate, Origin::Package, &Object());
    mBoard = object ? object->Find<PuzzleBoard>() : nullptr;
    if (!mBoard) {
        // The template was created but holds no board, and nothing else here would remove it.
        if (object) object->Destroy();
        return Fail("There is no board in \"{}\".", kBoardTemplate);
    }
    mBoard->Initialize(stage, world);
    Result<> loaded = mBoard->LoadLevel(std::move(level));
    // Anchors can be read only from a loaded level. If loading fails, the half-made board is
    // removed again.
    if (loaded) OnOpenLevel();
    else RemoveBoard();
    return loaded;
}

void PuzzleBoardScroller::OnOpenLevel() {
    mPhaseAnchors.clear();
    for (const auto& phase : mBoard->CurrentLevel().phases) {
        mPhaseAnchors.push_back(mBoard->Grid().GetTilePos({0, phase->anchorPos}).y);
    }
    // At least one anchor exists for an open board, which `Reposition` relies on when it takes the
    // last.
    if (mPhaseAnchors.empty()) mPhaseAnchors.push_back(Object().WorldPosition().y);
}

void PuzzleBoardScroller::ResetBoards() {
    if (mBoard) mBoard->ReloadLevel();
}

void PuzzleBoardScroller::RemoveBoard() {
    mPhaseAnchors.clear();
    // `mBoard` is emptied before the level closes, so whatever asks for the current board
    // meanwhile finds none.
    if (PuzzleBoard* board = std::exchange(mBoard, nullptr).Get()) {
        board->CloseLevel();
        board->Object().Destroy();
    }
    if (PuzzleCamera* camera = PuzzleCamera::Instance()) camera->SetPhasePosition(0);
}

void PuzzleBoardScroller::Reposition() {
    PuzzleCamera* camera = PuzzleCamera::Instance();
    if (mBoard && camera) camera->SetPhasePosition(mPhaseAnchors.back());
}

void PuzzleBoardScroller::StartPhase(Callback callback) {
    if (!mBoard) return;
    PuzzleCamera* camera = PuzzleCamera::Instance();
    if (camera && LastPhaseNum() > 1) {
        // Skips the last anchor, where `Reposition` has put the camera, and goes back to the
        // first. With three phases the stops are those of 2 and 1.
        camera->IntroPhaseMove({mPhaseAnchors.rbegin() + 1, mPhaseAnchors.rend()}, std::move(callback));
    } else if (callback) {
        callback();
    }
}

bool PuzzleBoardScroller::CanNextPhase(int phaseNum) const {
    return mBoard && CurrentPhaseNum() < LastPhaseNum() && CurrentPhaseNum() < phaseNum;
}

void PuzzleBoardScroller::OnChangePhase(int phaseNum, Callback callback) {
    // Phases only go forward. A number that is not later, or lies past the last, changes nothing,
    // but the callback still runs so that the caller can go on.
    if (!CanNextPhase(phaseNum) || phaseNum > LastPhaseNum()) {
        if (callback) callback();
        return;
    }
    // The old phase ends before the number changes; the new one starts only when the camera has
    // arrived.
    mBoard->OnEndPhase(CurrentPhaseNum());
    mBoard->SetCurrentPhaseNum(phaseNum);
    SoundManager::PlaySound(kPhaseSound);
    const auto arrive = [board = mBoard, phaseNum, callback = std::move(callback)] {
        // The board may be removed while the camera is on its way, so it is checked again on
        // arrival.
        if (board) board->OnStartPhase(phaseNum);
        if (callback) callback();
    };
    if (PuzzleCamera* camera = PuzzleCamera::Instance()) camera->NextPhaseMove(mPhaseAnchors[phaseNum - 1], arrive);
    else arrive();
}

std::vector<CollectBlockGoal*> PuzzleBoardScroller::GetPhaseTotalGoalList() const {
    std::vector<CollectBlockGoal*> goals;
    if (!mBoard) return goals;
    for (const auto& each : mBoard->CurrentLevel().goals) {
        auto* goal = dynamic_cast<CollectBlockGoal*>(each.get());
        if (!goal) continue;
        const auto first = std::ranges::find(goals, goal->collect, &CollectBlockGoal::collect);
        // Goals for the same thing are summed in the first of them: amounts of 5 and 3 give one
        // entry with a total of 8.
        if (first != goals.end()) {
            (*first)->totalCount += goal->amount;
        } else {
            // Assigned rather than added, so a repeated call does not count twice. The pointers
            // lead into the board's level and are not owned by the caller.
            goal->totalCount = goal->amount;
            goals.push_back(goal);
        }
    }
    return goals;
}

} // namespace game
