/*
 * Checks how Level answers for cells beyond its edge, how its groups and layers react when a cell
 * becomes a hole, and how a picture tile covers cells. Levels are drawn as text and cells are
 * numbered row by row, so x and y become y * width + x. The last test needs the fixture, as it
 * looks up the picture's size through two tables.
 */
#include "support/DrawnLevel.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(Level, AnswersForCellsThatItDoesNotHave) {
    const Level level = DrawnLevel("#..\n#_.");
    EXPECT_EQ(level.GetCoord(3, 0), -1);
    EXPECT_EQ(level.GetCoordToXY(5), (Cell{2, 1}));
    EXPECT_FALSE(level.GetCoordToXY(6));
    // Row 2 lies below the two drawn rows and counts as a hole, whereas the bare index -1 does
    // not.
    EXPECT_TRUE(level.IsHole(0, 2));
    EXPECT_FALSE(level.IsHole(-1));
    EXPECT_FALSE(level.GetTile(TileLayer::Center, 3, 0));
    EXPECT_FALSE(level.GetTile(TileLayer::Upper, 1));
    EXPECT_EQ(level.GetFirstColumn(0), -1);
    EXPECT_EQ(level.GetGridCoordinate({0, 2, 0, -1}, 2, 1), (Vec4{1, 3, 0, 2}));
}

TEST(Level, WithoutPhasesIsAllPhaseOne) {
    Level level = DrawnLevel("..\n..");
    level.phases.clear();
    EXPECT_EQ(level.GetPhaseStepID(3), 1);
    EXPECT_EQ(level.GetPhaseStepID(4), 0);
}

TEST(Level, ANewHoleLeavesItsGroupsAndLayers) {
    Level level = DrawnLevel("..  c.");
    level.SetTileTriggerGroup(0, 3);
    level.SetTileGoalpost(0);
    ASSERT_TRUE(level.SetTile(TileLayer::Center, 0, std::make_shared<HoleTile>()));
    EXPECT_EQ(level.spawnerGroups, (CellGroups{{1, {1}}}));
    EXPECT_TRUE(level.triggerGroups.empty());
    EXPECT_TRUE(level.goalposts.empty());
    EXPECT_TRUE(level.IsEmpty(TileLayer::Lower, 0));
}

using LevelWithTables = GameTest;

TEST_F(LevelWithTables, APictureCoversItsRectangleAndWrapsAtTheEdge) {
    AddContent("tables/block.csv", "index,sub,explodeRange\n7,PieceCollect,8\n");
    AddContent("tables/block_explode_range.csv", "index,type,coordinate1\n8,Box,\"{(3,2,0,0)}\"\n");
    ReloadContent();
    Level level = DrawnLevel("....\n....\n....");
    const auto picture = std::make_shared<CollectTile>();
    picture->x = 2;
    picture->index = 7;
    level.tileLayers[TileLayer::Lowest].resize(12);
    level.SetTile(TileLayer::Lowest, 2, picture);

    std::vector<int> covered;
    for (int cell = 0; cell < 12; ++cell) {
        if (level.IsCollectInRange(cell)) covered.push_back(cell);
    }
    // The tile at cell 2 leads through block 7 to range 8, three wide and two high. Cells are 2 +
    // dx + 4 * dy, so the third column runs on into cells 4 and 8.
    EXPECT_THAT(covered, testing::ElementsAre(2, 3, 4, 6, 7, 8));
}

} // namespace
} // namespace game
