/*
 * Puts firm pieces on small boards and checks the cells apart from the pictures, since a cell
 * changes at once while its sprite catches up.
 */
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "support/BoardTest.h"

namespace game {
namespace {

using PuzzleTileGridTest = BoardTest;

TEST_F(PuzzleTileGridTest, AFirmPieceJumpsAndOnlyThePicturesTravel) {
    Begin(WithoutRefill(LevelOf("1by")));
    Tile& crate = *At({0, 0});
    Grid().MoveFirmPiece(crate, {1, 0}, 0.5f);
    EXPECT_EQ(Shown(), "b1y");
    EXPECT_NEAR(crate.MainSprite()->Object().WorldPosition().x, Grid().GetTilePos({0, 0}).x, 1e-4);

    Tick(kTicksPerSecond);
    EXPECT_NEAR(crate.MainSprite()->Object().WorldPosition().x, Grid().GetTilePos({1, 0}).x, 1e-4);
}

TEST_F(PuzzleTileGridTest, ANewFirmPieceReplacesTheBlockThatLiesThereAndNotTheOneThatWasMadeThere) {
    Begin(WithoutRefill(LevelOf("_ \n b \n y")));
    Grid().CreateTileFromIndex(Cell{0, 1}, 401, 0, Fx::Hidden);
    Settle();
    // When the crate comes, b has already risen to the top and y lies in its old cell, so y goes
    // and b stays.
    EXPECT_EQ(Shown(), "b/1/.");
}

} // namespace
} // namespace game
