/*
 * Exercises a set of smaller board rules: conflicts between matches, special pairs, searches by
 * bounds, collecting at goalposts, charged spawners, phase positions and pushes. Board tests lay
 * out a drawn level, mostly without refill, and call the helper directly on that board. The two
 * tests on plain data need no board.
 */
#include "support/BoardTest.h"

#include "game/puzzle/board/spare/Collectors.h"
#include "game/puzzle/board/spare/LevelSpawnerData.h"
#include "game/puzzle/board/spare/MatchLists.h"
#include "game/puzzle/board/spare/PhaseWay.h"
#include "game/puzzle/board/spare/SpawnerQueries.h"
#include "game/puzzle/board/spare/TileExtras.h"

namespace game {
namespace {

class SpareBoardTest : public BoardTest {
protected:
    void Lay(std::string_view rows) { Begin(WithoutRefill(LevelOf(rows))); }
    // Takes two columns of row 0. Two tiles are enough, because only shared tiles set matches
    // against each other.
    BoardMatch MatchOf(int left, int right, int priority) const {
        BoardMatch match;
        match.tiles = {At({left, 0}), At({right, 0})};
        match.priority = priority;
        return match;
    }
    static std::vector<int> Priorities(const MatchList& matches) {
        std::vector<int> priorities;
        for (const BoardMatch& match : matches) priorities.push_back(match.priority);
        return priorities;
    }
};

TEST_F(SpareBoardTest, OfMatchesThatShareATileTheHigherPriorityStays) {
    Lay("rrrrrr");
    // The list holds tiles 0 and 1 at priority 1, and 2 and 3 at priority 2. A newcomer on 1 and 2
    // with priority 2 loses to its equal and removes nothing; on 1 and 4 it replaces the weaker
    // match, and with priority 3 it replaces both.
    const std::pair<BoardMatch, std::vector<int>> cases[] = {
        {MatchOf(4, 5, 0), {1, 2, 0}}, {MatchOf(1, 2, 2), {1, 2}}, {MatchOf(1, 4, 2), {2, 2}}, {MatchOf(1, 2, 3), {3}}};
    for (const auto& [match, left] : cases) {
        MatchList list{MatchOf(0, 1, 1), MatchOf(2, 3, 2)};
        AddMatches(list, std::array{match});
        EXPECT_EQ(Priorities(list), left);
    }
    MatchList empty;
    // Matches handed over together are not weighed against each other here, so both stay although
    // they share tile 1.
    AddMatches(empty, std::array{MatchOf(0, 1, 1), MatchOf(1, 2, 2)});
    EXPECT_EQ(empty.size(), 2);
}

TEST_F(SpareBoardTest, SpecialsPairUpOnceEachIfTheyMeetARecipe) {
    Lay("-!-r*\nr^@r*");
    const MatchList pairs = SortMatches(SwapSpecialMatchDetector::DetectMatches(Board())).special;
    ASSERT_EQ(pairs.size(), 2);
    // The '!' stands between two '-' and is paired with the left one.
    EXPECT_EQ(pairs[0].tiles, (TileList{At({0, 0}), At({1, 0})}));
    EXPECT_EQ(std::pair(pairs[0].matchBlock, pairs[1].matchBlock), std::pair(207, 205));
}

TEST_F(SpareBoardTest, BoundsFindPiecesWithoutThePhysics) {
    using namespace BoundBlockCollector;
    constexpr int kRow = 6001;
    constexpr int kThreeByThree = 6003;
    Lay("rbrbr\nbrbrb\nrbrbr");
    const Vec2 middle = Grid().GetTilePos({2, 1});
    EXPECT_EQ(Collect(Board(), middle, kThreeByThree).size(), 9);
    EXPECT_EQ(Collect(Board(), Grid().GetTilePos({0, 1}), kRow).size(), 5);
    // The diagonal neighbours' nearest corners are about 0.71 cells away, within the radius of
    // 0.8, so as rectangles all nine count. As circles the diagonal ones are out of reach, leaving
    // five.
    EXPECT_EQ(GetCircleOverlapsRectangleTiles(Board(), middle, 0.8f * kCellSize).size(), 9);
    EXPECT_EQ(GetCircleOverlapsCircleTiles(Board(), middle, 0.8f * kCellSize).size(), 5);
    // The middle piece is blue and its four side neighbours are red, so the filter for 105 drops
    // only the middle.
    EXPECT_EQ(GetCircleOverlapsCircleTiles(Board(), middle, 0.8f * kCellSize, 105).size(), 4);
}

TEST_F(SpareBoardTest, AnItemIsCollectedAtAPostOrElseInTheBottomRow) {
    AddContent("tables/block.csv", "index,baseID,type,sub,color,layer,resource,moveCheck\n"
                                   "105,105,Normal,Red,Red,Center,block_red,1\n"
                                   "401,401,Obstacle,GoalCollect,None,Center,crate,0\n");
    ReloadContent();
    Begin(WithoutRefill(LevelOf("1r\nr1", "colors: red\ngoals: 9 red\n")));
    // Without goalposts the bottom row serves as the goal, and its item is at {1, 1}.
    EXPECT_EQ(GoalBlockCollector(Board()).Collect(), TileList{At({1, 1})});
    // Cells 0 and 1 are the top row. Once posts exist the bottom row no longer counts, so only the
    // item at {0, 0} is collected.
    Board().EditLevel().goalposts = {0, 1};
    EXPECT_EQ(GoalBlockCollector(Board()).Collect(), TileList{At({0, 0})});
}

TEST_F(SpareBoardTest, EachAssignedBlockRaisesTheChargeForTheNext) {
    Begin(LevelOf("..", "goals: 9 red\ndrops: 2 *\n"));
    // Opens a gap for the first spawner while the second has none, which is what the check on
    // empty tiles tells apart.
    Board().DestroyTile(Grid().CenterLayer()[2], Scoring::Unscored);
    const auto spawners = CreateDynamicTileSpawners(Board());
    ASSERT_EQ(spawners.size(), 2);
    EXPECT_TRUE(IsAccumulateEmptyTiles(*spawners[0]) && !IsAccumulateEmptyTiles(*spawners[1]));
    EXPECT_TRUE(CheckChargingNumer(*spawners[0], 10));
    spawners[0]->CreateTiles();
    // A charge of 10 was enough for the first block; after one has been assigned the next needs
    // 20, so 19 falls short.
    EXPECT_FALSE(CheckChargingNumer(*spawners[0], 19));
    EXPECT_TRUE(CheckChargingNumer(*spawners[0], 20));
}

TEST(LevelSpawnerDataTest, AListHoldsEachCellOnceWhateverItsIcon) {
    std::vector<LevelSpawnerData> list;
    // The second 7 differs only in its flag and is not added. One removal therefore clears cell 7,
    // and cell 3 moves up to index 0.
    for (const LevelSpawnerData data : {LevelSpawnerData{7, true}, {3, true}, {7, false}}) AddIfNotContains(list, data);
    EXPECT_TRUE(Remove(list, 7));
    EXPECT_FALSE(Remove(list, 7));
    EXPECT_EQ(Find(list, 3), 0);
}

TEST(PhaseWayTest, BoardsLieTheirWidthAndTheGapApart) {
    PhaseWay way;
    way.SetPhaseWay(PhaseWayType::Down, {.puzzleBlockSize = 120, .puzzleMaxWidth = 9, .puzzlePhaseDistance = 240});
    EXPECT_EQ(way.GetPhasePosition(0), Vec2{});
    // One step is 120 * 9 + 240 = 1320. Phases count from 1, so phase 3 lies two steps down at
    // -2640, and phase 0 stays at the origin.
    EXPECT_EQ(way.GetPhasePosition(3), (Vec2{0, -2640}));
}

TEST_F(SpareBoardTest, APushMovesAFloatingBlockAsideAndNoFixedOne) {
    Begin(WithoutRefill(LevelOf("1__r__")));
    const Vec2 pivot = Grid().GetTilePos({2, 0});
    // The pivot is left of this block, so the push drives it right, from column 3 to the end of
    // the row.
    PushTile(*At({3, 0}), pivot, 3);
    // This block is pushed as well but must still be in column 0 at the end.
    PushTile(*At({0, 0}), pivot, 1);
    TickFor(0.5f);
    Settle();
    EXPECT_EQ(Shown(), "1....r");
}

} // namespace
} // namespace game
