/*
 * Lays a floor mesh under a board for the level that is loaded. `Initialize` must come first, as
 * it stores the board and the tileset; `OnLoadedLevel` then turns the level into a `TileGrid`,
 * makes a mesh of it and fits that to the board.
 */
#include "game/puzzle/board/spare/background/PuzzleBackground.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/spare/background/TileGridMesh.h"

namespace game {

DESCRIBE(PuzzleBackground) {}

void PuzzleBackground::Initialize(PuzzleBoard& board) {
    mBoard = board;
    if (!mTileset) mTileset = std::make_shared<SimpleTileset>("simple_1");
}

void PuzzleBackground::OnLoadedLevel() {
    if (!mBoard) return;
    // Destroys the floor of the last level, so that two never lie on each other.
    OnClosedLevel();
    const Level& level = mBoard->CurrentLevel();
    mGridMesh = TileGridMesh::CreateInstance(mTileset, FloorOf(level), {});
    if (!mGridMesh) return;

    // Dividing by the board's scale cancels it out once the floor is its child, so a floor cell
    // measures `kCellSize` in the world.
    const float cell = kCellSize / mBoard->Object().WorldScale().x;
    SceneObject& floor = mGridMesh->Object();
    floor.SetParent(&mBoard->Object(), Placement::KeepWorld);
    floor.SetScale(cell);
    // The mesh begins at its lower left corner, so half its size is taken off to centre it: 8 by
    // 10 cells start at (-4, -5) cells.
    floor.SetPosition(Vec2{static_cast<float>(level.width), static_cast<float>(level.height)} * (-cell / 2));
}

void PuzzleBackground::OnClosedLevel() {
    if (mGridMesh) mGridMesh->Object().Destroy();
}

TileGridMesh* PuzzleBackground::GridMesh() const {
    return mGridMesh.Get();
}

PuzzleBackground* CurrentBackground(const PuzzleBoard& board) {
    return board.Object().Find<PuzzleBackground>();
}

TileGrid FloorOf(const Level& level) {
    TileGrid floor(level.width, level.height, false);
    for (int y = 0; y < level.height; ++y) {
        // Turns the rows over: in a level 10 rows high, floor row 0 reads level row 9.
        for (int x = 0; x < level.width; ++x) floor.SetSolid(x, y, !level.IsHole(x, level.height - 1 - y));
    }
    return floor;
}

} // namespace game
