/*
 * Runs the searches that pick tiles on a live board: by explosion range, by block ID, by how
 * common a colour is, and by where a piece may stand. Each test begins a board from a drawn level,
 * and most switch refill off so that the drawing stays the whole truth. Ranges are read from a
 * table, which must be reloaded before the board begins.
 */
#include "support/BoardTest.h"

#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/search/TileSearches.h"

namespace game {
namespace {

using SearchesTest = BoardTest;

TEST_F(SearchesTest, ARangeFindsItsShapeAlsoWhileTheBoardIsFrozen) {
    AddContent("tables/block_explode_range.csv", R"csv(index,type,coordinate1
1,Box,"{(3,1,0,0)}"
2,Box,"{(1,0,0,0)}"
3,Cross,"{(0,1,1,0)}"
4,Circle,"{(1.3,0,0,0)}"
5,Box,
6,None,"{(3,3,0,0)}"
)csv");
    ReloadContent();
    Begin(WithoutRefill(LevelOf(".....\n.....\n.....")));
    Board().SetTileSimulated(false);
    // This block is gone before the ranges are collected, which is why the cross finds only four
    // tiles in its row.
    At({4, 1})->ExplodeLocked();
    Tick();
    const std::pair<int, std::string_view> cases[] = {
        {1, "..... .xxx. ....."}, {2, "..x.. ..x.. ..x.."}, {3, "..x.. xxxx. ..x.."}, {4, "..x.. .xxx. ..x.."},
        {5, "..... ..... ....."}, {6, "..... ..... ....."}, {7, "..... ..... ....."},
    };
    for (const auto& [range, expected] : cases) {
        std::string hit = "..... ..... .....";
        for (const Ref<Tile> tile : OverlapBlockCollector::Collect(Board(), Grid().GetTilePos({2, 1}), range)) {
            // Each row takes five marks and a space, so {2, 1} is at 2 + 6 * 1 = 8. A tile
            // returned twice turns its mark into '2'.
            char& mark = hit[tile->GetCell().x + 6 * tile->GetCell().y];
            mark = mark == '.' ? 'x' : '2';
        }
        EXPECT_EQ(hit, expected) << range;
    }
}

TEST_F(SearchesTest, SkillsFindTheBlocksThatLieInTheCellsNow) {
    // Red is the only colour given for the level, so the reds that replace the tapped greens are
    // found only if the search looks at the present cells.
    Begin(LevelOf("ggg", "colors: red\ngoals: 99 red\n"));
    Tap({0, 0});
    Settle();
    EXPECT_EQ(CollectTopLayerTilesByID(Board(), 105).size(), 3) << "all came after the start, and six more are hidden";
}

TEST_F(SearchesTest, TheCommonestAndTheRarestColour) {
    Begin(WithoutRefill(LevelOf("rrbbb1\ngggyyp")));
    const auto found = [this](Extreme extreme, ColorCheck check) {
        const TileList tiles =
            CollectTopLayerTilesByTypesMinMax(Board(), std::array{BlockType::Normal}, extreme, check);
        return std::pair(tiles.at(0)->BlockID(), std::ssize(tiles));
    };
    // Three b tie with three g, and 101 is returned. The single p is the rarest, but OfLevel
    // passes over it and returns one of the pairs.
    EXPECT_EQ(found(Extreme::Most, ColorCheck::Any), std::pair(101, 3L));
    EXPECT_EQ(found(Extreme::Fewest, ColorCheck::Any), std::pair(104, 1L));
    EXPECT_EQ(found(Extreme::Fewest, ColorCheck::OfLevel), std::pair(105, 2L));
}

TEST_F(SearchesTest, APieceIsSentToTheNearestCellWhereItCanStand) {
    Begin(WithoutRefill(LevelOf("1#11\n11r1\n1111")));
    const Tile& red = *At({2, 1});
    const auto sentTo = [&](Cell cell) {
        return Grid().NearestCell(GetAvailableTileGridPosition(red, Grid().GetTilePos(cell)));
    };
    // The red's own cell is the only one near the hole that is not taken by another block.
    EXPECT_EQ(sentTo({1, 0}), (Cell{2, 1}));
    EXPECT_EQ(sentTo({0, 2}), (Cell{0, 2})) << "nowhere near";
    EXPECT_TRUE(IsConcretableCoord(Board(), {2, 1}));
    EXPECT_FALSE(IsConcretableCoord(Board(), {1, 1}));
}

} // namespace
} // namespace game
