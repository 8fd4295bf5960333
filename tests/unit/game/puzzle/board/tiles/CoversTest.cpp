// Pieces that lie over each other, while blocks float from cell to cell between them.

#include "support/BoardTest.h"

#include "engine/render/SpriteRenderer.h"
#include "game/puzzle/board/boosters/DartBooster.h"
#include "game/puzzle/board/search/TileSearches.h"

namespace game {
namespace {

// The carpet's ID, given to a dart as the kind of piece it should look for.
constexpr int kCarpet = 411;
constexpr int kGlass = 500;

class CoversTest : public BoardTest {
protected:
    // The rows draw the centre layer first and, after a gap, the lower one: "r c" is a red block
    // with a carpet under it. Without a refill, cells that a test empties stay empty.
    void Lay(std::string_view rows) { Begin(WithoutRefill(LevelOf(rows))); }
    /// Takes a block away without hitting anything, and lets its column rise.
    void Remove(Cell cell) {
        Board().DestroyTile(At(cell), Scoring::Unscored);
        TickFor(1);
    }
    // Resolve reports its end through the callback, which writes to a local, so the wait has to be
    // over before this returns. Settling lets the board come to rest before a test reads it.
    void Strike(const DartBooster& dart) {
        bool isDone = false;
        dart.Resolve(Board(), 1, [&isDone] { isDone = true; });
        ASSERT_TRUE(TickUntil([&isDone] { return isDone; }));
        Settle();
    }
    Ref<Tile> CarpetAt(Cell cell) const { return Grid().GetTile(TileLayer::Lower, cell); }
};

// Blocks rise: once the red at the top left is gone, g moves to row 0 and y to row 1, on to the
// carpet. The hammer must then take y, not the g that lay there at the start.
TEST_F(CoversTest, AHammerOnTheCornerOfACarpetHitsTheBlockThatLiesThereNow) {
    Lay("rb ..\ngr c.\nyb ..");
    Remove({0, 0});
    ASSERT_EQ(Shown(), "gb/yr/.b");

    // 0.45 of a cell from the centre on both axes is still inside the cell, whose edge is at 0.5.
    const Vec2 corner = Grid().GetTilePos({0, 1}) + Vec2{-0.45f, 0.45f} * kCellSize;
    Tile* touched = Board().GetBoosterTouchTile(PuzzleCamera::Instance()->WorldToScreen(corner));
    DartBooster hammer;
    hammer.SetResolveData(Board(), {touched}, {}, 1, 0);
    Strike(hammer);
    EXPECT_EQ(Shown(), "gb/.r/.b");
}

TEST_F(CoversTest, ADartFindsACarpetWhoseFirstBlockIsGone) {
    Lay("r c\ng .");
    Remove({0, 0});
    DartBooster dart;
    dart.SetResolveData(Board(), {}, std::array{kCarpet}, 1, 0);
    Strike(dart);
    EXPECT_EQ(Shown(), "./.");
}

TEST_F(CoversTest, ACarpetThatItsBlockHasLeftLiesOpen) {
    Lay("r .\ng c");
    Remove({0, 0});
    EXPECT_FALSE(CarpetAt({0, 1})->IsExistUpperTile());
    EXPECT_EQ(GetSkillExplodeTile(CarpetAt({0, 1}), ExplodeType::General), CarpetAt({0, 1}).Get());
}

// With hasRisenThere the missile starts a row lower and rises on to the carpet when b is removed.
// That drawing has a second row, so just the first three characters are compared.
TEST_F(CoversTest, AMissileLeavesTheCarpetUnderItWhoeverLayThereFirst) {
    for (const bool hasRisenThere : {false, true}) {
        Lay(hasRisenThere ? "b#r c..\n^## ..." : "^#r c..");
        if (hasRisenThere) Remove({0, 0});
        Tap({0, 0});
        Settle();
        EXPECT_EQ(Shown().substr(0, 3), "_#.") << hasRisenThere;
    }
}

// Each phase has 9 rows of 3 cells, so 27 blocks. Three are taken from one column per turn, and
// the refill must replace them without one phase gaining a block from another. Six turns visit
// each column twice.
TEST_F(CoversTest, InATallColumnEachPhaseKeepsExactlyItsOwnBlocks) {
    std::string rows;
    for (int row = 0; row < 27; ++row) rows += row == 9 || row == 18 ? "=====\n...\n" : "...\n";
    Level level = LevelOf(rows);
    level.triggerGroups = {};
    Begin(std::move(level));

    for (int turn = 0; turn < 6; ++turn) {
        for (int row = 1; row <= 3; ++row) Board().DestroyTile(At({turn % 3, row}), Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
        for (const int phase : {1, 2, 3}) ASSERT_EQ(Grid().GetTopLayerTiles(phase).size(), 27) << "phase " << phase;
    }
}

/// With a cover that lets matches through and never breaks.
class GlassTest : public CoversTest {
protected:
    // Red and blue are the only colours in this table, so levels for it must name no others. It
    // has to be reloaded before a level begins.
    GlassTest() {
        AddContent("tables/block.csv",
                   "index,baseID,type,sub,color,layer,resource,moveCheck,matchCheck,destructCheck,selectExplodeCheck,"
                   "specialExplodeCheck,nearExplodeMatch,overlapExplodeMatch\n"
                   "101,101,Normal,Blue,Blue,Center,block_blue,1,1,1,0,1,None,None\n"
                   "105,105,Normal,Red,Red,Center,block_red,1,1,1,0,1,None,None\n"
                   "206,206,Special,Missile,None,Center,special_missile,1,1,1,1,1,None,None\n"
                   "301,301,Rainbow,None,None,Center,special_rainbow,1,1,1,1,1,None,None\n"
                   "500,500,Obstacle,None,None,Upper,carpet,0,1,0,0,0,None,None\n");
        ReloadContent();
    }
    Tile& LayWithGlass(std::string_view rows, Cell cell) {
        Begin(WithoutRefill(LevelOf(rows, "colors: red blue\ngoals: 99 blue\n")));
        return *Grid().CreateTileFromIndex(cell, kGlass, 0, Fx::Hidden);
    }
};

TEST_F(GlassTest, ABlockThatIsSqueezedUpwardsStaysUnderItsOwnCover) {
    const Tile& glass = LayWithGlass("r\nb\nr", {0, 1});
    const Ref<Tile> under = Grid().GetTile(TileLayer::Center, {0, 1});
    const Ref<Tile> below = Grid().GetTile(TileLayer::Center, {0, 2});
    // Coord::Keep moves the picture but not the cell. The lower block is now 0.8 of a cell from
    // the glass, and that must not give it a cover.
    for (const Ref<Tile> block : {under, below}) {
        block->SetPosition(block->GetPosition() + Vec2{0, 0.2f * kCellSize}, Tile::Coord::Keep);
    }
    EXPECT_EQ(under->GetExistUpperTile(), &glass);
    EXPECT_EQ(below->GetExistUpperTile(), nullptr);
}

TEST_F(GlassTest, ACoverThatCannotBreakIsUnlockedAgain) {
    for (const std::string_view rows : {"@#r", "^#r"}) {
        const Tile& glass = LayWithGlass(rows, {2, 0});
        const int order = glass.MainSprite()->Order();
        Tap({0, 0});
        Settle();
        // If the special piece had not gone off, the two checks below would pass without the glass
        // having been a target.
        ASSERT_FALSE(At({0, 0})) << rows;
        EXPECT_FALSE(glass.HasFlag(TileFlags::ExplodeLocked)) << rows;
        EXPECT_EQ(glass.MainSprite()->Order(), order) << rows;
    }
}

} // namespace
} // namespace game
