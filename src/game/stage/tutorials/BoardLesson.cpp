/*
 * Lights chosen pieces of the board, step by step. Step 0 creates the view, and each step then
 * calls Highlight, from which a lesson picks its tiles through SetHighlight or SetBombHighlight.
 * Both end in Light, which replaces the former set. ReturnHighlight undoes it all, and
 * ReleaseStage calls it too, for a lesson that hasn't done so itself.
 */
#include "game/stage/tutorials/BoardLesson.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/stage/PuzzleStageManager.h"

namespace game {
namespace {

PuzzleBoard* Board() {
    return PuzzleStageManager::IsInstance() ? PuzzleStageManager::Instance()->CurrentPhaseBoard() : nullptr;
}

} // namespace

DESCRIBE(BoardLesson) {
    FIELD(mRims);
}

void BoardLesson::PreRunNextStepAction(int position) {
    TutorialInGame::PreRunNextStepAction(position);
    if (position == 0) mView.emplace();
    Highlight(position);
}

void BoardLesson::SetHighlight(std::span<const int> cells) {
    TileList tiles;
    for (const int cell : cells) {
        if (Tile* tile = TileIn(cell)) tiles.emplace_back(*tile);
    }
    Light(tiles);
}

void BoardLesson::SetBombHighlight(int cell) {
    // The cast of a null tile is null as well, so an empty cell and a piece that is no SpecialBomb
    // both clear the light.
    const auto* bomb = dynamic_cast<const SpecialBomb*>(TileIn(cell));
    Light(bomb ? bomb->Foresee() : TileList());
}

void BoardLesson::Light(const TileList& tiles) {
    // The former tiles go dark before the new ones light up, so a tile in both sets ends up lit.
    // Some may have been destroyed since, hence the check.
    for (const Ref<Tile> tile : std::exchange(mLit, tiles)) {
        if (tile) tile->SetBoosterHighlight(false);
    }
    mRims->DestroyChildren();
    for (const Ref<Tile> tile : mLit) {
        tile->SetBoosterHighlight(true);
        if (SceneObject* rim = Instantiate("ui/tutorial/rim", mRims.Get())) rim->SetWorldPosition(tile->GetPosition());
    }
}

Tile* BoardLesson::TileIn(int cell) {
    const PuzzleBoard* board = Board();
    return board ? board->Grid().FindLyingIn(TileLayer::Center, board->Grid().CellOf(cell)) : nullptr;
}

void BoardLesson::ReturnHighlight() {
    // The view marks that there is something to undo, so a second call does nothing.
    if (!mView) return;
    Light({});
    if (PuzzleBoard* board = Board(); board && board->IsHoldingTiles()) board->SetTileHoldSimulate(false);
    mView.reset();
}

void BoardLesson::ReleaseStage() {
    ReturnHighlight();
    TutorialInGame::ReleaseStage();
}

} // namespace game
