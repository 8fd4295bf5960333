/*
 * Walls stand on the edges between cells. The tests check which of them a pop breaks, and that
 * blocks still find their way round, between and out from under those that stand.
 */
#include "support/BoardTest.h"

namespace game {
namespace {

using PartitionBlockTest = BoardTest;

TEST_F(PartitionBlockTest, APopBreaksTheWallsOfItsOwnCellsWhateverTheirShieldAndNothingBehindThem) {
    Begin(WithoutRefill(LevelOf(R"(goals: walls
                                   A: wall, 5 hits
                                   ___   AA~
                                   rrb   .].)")));
    // The walls under row 0 hold the blocks down; without them, the blocks would have risen into
    // the empty cells.
    EXPECT_EQ(Shown(), ".../rrb");
    Tap({0, 1});
    Settle();
    EXPECT_FALSE(Grid().IsWallTile(BlockAnchor::Bottom, {0, 0}));
    EXPECT_FALSE(Grid().IsWallTile(BlockAnchor::Right, {1, 1}));
    EXPECT_TRUE(Grid().IsWallTile(BlockAnchor::Bottom, {2, 0}));
    // These are the two 5-hit walls above the reds and the one to the right of (1, 1). The wall
    // above the blue block borders no popped cell.
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(421, true), 3);
    EXPECT_EQ(Grid().GetAvailableCenterTiles().size(), 1U);
}

TEST_F(PartitionBlockTest, BlocksGlideThroughAPassageBetweenAWallAndAStone) {
    Begin(LevelOf(R"(.____   .~~~~
                     .____   .....
                     .####)"));
    EXPECT_EQ(Disorder(), "");
}

TEST_F(PartitionBlockTest, BlocksFlowRoundWallsThatNeverBreak) {
    for (const std::string_view walls :
         {"......... ...~~~... ......... .........", "......... .~~~~~~~. ......... .........",
          "..]..]... .....]... ..]~~+... ........."}) {
        SCOPED_TRACE(walls);
        std::string rows;
        // A row of walls takes ten characters with its space, so row 2 starts at 20. Rows 3 to 5
        // all read the last one, at 30, which makes six rows out of four.
        for (size_t row = 0; row < 6; ++row)
            rows += fmt::format(".........  {}\n", walls.substr(std::min(row * 10, size_t{30}), 9));
        Begin(LevelOf(rows));
        // The flag can only be taken off once Begin() has made the tiles. Without this, pops
        // during the random play could break the walls.
        for (const TileLayer layer : {TileLayer::Row, TileLayer::Column}) {
            for (const Ref<Tile> wall : Grid().GetTileLayer(layer)) {
                if (wall) wall->RemoveFlag(TileFlags::Destructable);
            }
        }
        PlayAtRandom(40);
    }
}

TEST_F(PartitionBlockTest, ABlockGlidesOutFromUnderAShelfOverTheCornerOfACrate) {
    Begin(R"(__  .~
             _.  ..
             1.  ..
             ..  ..
             ..  ..)");
    EXPECT_EQ(Disorder(), "");
}

} // namespace
} // namespace game
