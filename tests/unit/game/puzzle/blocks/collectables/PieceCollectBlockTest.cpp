/*
 * A picture lies under carpet and is collected when its own cells are bare, whatever carpet is
 * left around it.
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

constexpr int kPicture = 481;

using PieceCollectBlockTest = ObstacleTest;

TEST_F(PieceCollectBlockTest, ItIsCollectedWithTheLastCarpetOverItsOwnArea) {
    Begin(WithoutRefill(LevelOf(R"(grrg  cccc  .aa.
                                   g1#g  cc.c  .aa.)",
                                "goals: 1 picture\n")));
    const Ref<Tile> picture = AllOf(kPicture).at(0);
    // Cells count row by row, four to a row: (1, 0) is 1, (2, 0) is 2 and (1, 1) is 5.
    EXPECT_EQ(picture->CollectRanges(), (std::vector{1, 2, 5})) << "the stone is no part of it";
    EXPECT_LT(picture->Distance((Grid().GetTilePos({1, 0}) + Grid().GetTilePos({2, 1})) / 2), 0.01f * kCellSize);

    Pop({1, 0});
    EXPECT_TRUE(picture) << "the carpet under the crate is left";
    Strike({1, 1});
    EndTurn(Mover::Board);
    EXPECT_FALSE(picture);
    EXPECT_TRUE(mRound.IsGoalsComplete());
}

} // namespace
} // namespace game
