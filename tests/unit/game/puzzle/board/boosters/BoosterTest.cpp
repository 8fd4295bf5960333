/*
 * Aims bombs, darts and replacing brushes at tiny boards and reads the outcome from letters,
 * counts or targets. A booster first gets its targets through SetResolveData or StartBoosterEvent;
 * Resolve then works them off and calls back when it is done. The levels come without refill, so
 * gaps and lowered shields stay visible.
 */
#include "game/puzzle/board/boosters/BombBooster.h"
#include "game/puzzle/board/boosters/DartBooster.h"
#include "game/puzzle/board/boosters/ReplaceBoosterEvent.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "support/BoardTest.h"

namespace game {
namespace {

constexpr int kBlue = 101;
constexpr int kRed = 105;
constexpr int kBomb = 203;
constexpr int kCrate = 401;
constexpr int kThreeByThree = 6003;

class BoosterTest : public BoardTest {
protected:
    void Lay(std::string_view rows, std::string_view head = kUsualHead) { Begin(WithoutRefill(LevelOf(rows, head))); }

    /// It must report back once, cost no move and leave nothing locked.
    void Resolve(const auto& booster, auto... explodeCount) {
        const int limit = mRound.limit;
        int calls = 0;
        // The count is a pack because the replacing boosters take none. The board settles after
        // the first call, so that a second one would show.
        booster.Resolve(Board(), explodeCount..., [&calls] { ++calls; });
        ASSERT_TRUE(TickUntil([&] { return calls > 0; }));
        Settle();
        EXPECT_EQ(calls, 1);
        EXPECT_EQ(mRound.limit, limit);
        for (const Ref<Tile> tile : Grid().GetAvailableCenterTiles())
            EXPECT_FALSE(tile->HasFlag(TileFlags::ExplodeLocked));
    }

    void Hammer(Cell cell) {
        DartBooster dart;
        dart.SetResolveData(Board(), {At(cell)}, {}, 1, 0);
        Resolve(dart, 1);
    }

    size_t Count(int blockID) const { return CollectTilesByID(Board(), blockID, IdKind::Block).size(); }
};

TEST_F(BoosterTest, ABombHitsEachPieceOfItsRangesOnceAndNothingBesideThem) {
    Lay("33r33\n3bbb3");
    BombBooster bomb;
    bomb.SetResolveData(Board(), std::array{Grid().GetTilePos({1, 0}), Grid().GetTilePos({2, 0})}, kThreeByThree, 0);
    EXPECT_EQ(bomb.Targets().size(), 8);
    Resolve(bomb, 0);
    // The ranges cover columns 0 to 2 and 1 to 3. The crate at column 1 lies in both and still
    // loses one shield, and column 4 keeps its 3 although a b popped beside it.
    EXPECT_EQ(Shown(), "22.23/2...3");
}

TEST_F(BoosterTest, ABombSetsOffSpecialBlocksAndCanHitTwice) {
    Lay("r-g3b");
    BombBooster bomb;
    bomb.SetResolveData(Board(), std::array{Grid().GetTilePos({0, 0})}, kThreeByThree, 0);
    Resolve(bomb, 2);
    // The range ends at column 1. What lies beyond is reached through the special block there: g
    // and b go, and the crate drops from 3 to 1.
    EXPECT_EQ(Shown(), "...1.");
}

TEST_F(BoosterTest, ABombSparesOtherPhases) {
    Lay("rrr\n=====\n222\nbbb");
    // Nine cells are in range, but the three of the top row belong to another phase: 9 - 3 = 6.
    EXPECT_EQ(BombBooster::GetExplosiveArea(Board(), std::array{Grid().GetTilePos({1, 1})}, kThreeByThree).size(), 6);
}

TEST_F(BoosterTest, EachDartOnABlockAlsoHitsTheCrateBesideIt) {
    Lay("rr3b");
    Hammer({1, 0});
    EXPECT_EQ(Shown(), "r.2b");
    Hammer({3, 0});
    EXPECT_EQ(Shown(), "r.1.");
}

TEST_F(BoosterTest, TheCountOfADartLimitsOnlyWhatItDrawsItself) {
    Lay("rrb12g");
    const TileList red{At({0, 0})};
    const struct {
        TileList given;
        std::vector<int> kinds;
        int count;
        size_t targets;
    } kCases[] = {
        {{At({0, 0}), At({1, 0}), At({2, 0})}, {kCrate}, 2, 3},
        {{}, {kBlue, kCrate}, 5, 3},
        {red, {kRed, kRed}, 5, 2},
        {red, {kRed, kCrate}, 3, 3},
    };
    for (const auto& each : kCases) {
        DartBooster dart;
        dart.SetResolveData(Board(), each.given, each.kinds, each.count, 0);
        // Given tiles count towards the limit but are not cut by it: three given with a count of 2
        // stay three. The second red is taken once though its kind is listed twice, and with a
        // count of 3 one given tile leaves room for two more.
        EXPECT_EQ(dart.Targets().size(), each.targets) << "case " << &each - kCases;
    }
}

TEST_F(BoosterTest, AReplacedBlockCountsForNothing) {
    Lay("rb");
    ReplaceBooster brush;
    brush.SetResolveData(Board(), {.actionId = {0, kBomb, 0}, .tiles = {At({0, 0})}}, 0);
    Resolve(brush);
    EXPECT_EQ(At({0, 0})->BlockID(), kBomb);
    EXPECT_EQ(mRound.state.score, 0);
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(kRed, true), 0);
}

TEST_F(BoosterTest, WithoutABlockToBecomeItTakesAnotherColourOfTheLevel) {
    Lay("rrrrrrb", "colors: red green\ngoals: 9 red\n");
    ReplaceBooster brush;
    brush.SetResolveData(Board(), {.replaceTypeArray = {BlockType::Normal}, .replaceCount = 9, .blockIndex = {kRed}},
                         0);
    Resolve(brush);
    // Green is the one other colour of this level. The count of 9 is more than the six reds there
    // are, and the b stays because its kind was not asked for.
    EXPECT_EQ(Shown(), "ggggggb");
}

TEST_F(BoosterTest, WithoutATargetItReportsBackAtOnce) {
    Lay("rr", "colors: red\ngoals: 9 red\n");
    int calls = 0;
    for (const std::vector<int>& actionId : {std::vector<int>(), {0, 0}}) {
        ReplaceBooster brush;
        brush.SetResolveData(Board(), {{BlockType::Normal}, 2, {kRed}, actionId, {At({0, 0})}}, 0);
        brush.Resolve(Board(), [&calls] { ++calls; });
    }
    DartBooster().Resolve(Board(), 1, [&calls] { ++calls; });
    BombBooster().Resolve(Board(), 1, {});
    // Two brushes and a dart make three; the bomb gets an empty callback, which has to be allowed.
    // No tick passes, so the calls came from within Resolve.
    EXPECT_EQ(calls, 3);
    EXPECT_TRUE(Board().IsStill());
}

TEST_F(BoosterTest, TheEventTurnsBlocksOfTheLevelsColoursIntoItsBombs) {
    AddContent("tables/e_booster.csv",
               "index,step,bombCount,bomb,replaceFx\n1001,1,1,{203},0\n1002,2,3,{203},119261\n");
    ReloadContent();
    Lay("r1pb");
    ReplaceBoosterEvent event;
    EXPECT_EQ(event.StartBoosterEvent(Board(), 1).size(), 1);
    EXPECT_TRUE(event.StartBoosterEvent(Board(), 3).empty());
    // The table row asks for three bombs, but just r and b have colours of the level; p and the
    // crate are left alone. This last start is the one that Resolve carries out.
    EXPECT_EQ(event.StartBoosterEvent(Board(), 2).size(), 2);
    EXPECT_EQ(event.GetReplaceFxIndex(), 119261);
    Resolve(event);
    EXPECT_EQ(Count(kBomb), 2);
    EXPECT_EQ(Count(kRed) + Count(kBlue), 0);
}

TEST_F(BoosterTest, AWinningStreakBringsWhatItsPopupShows) {
    constexpr int kLine = 201;
    constexpr int kRainbow = 301;
    const std::map<int, std::vector<int>> shown{{2, {kLine, kBomb}}, {3, {kLine, kBomb, kRainbow}}};
    for (const auto& [step, blocks] : shown) {
        Lay("rrrr");
        ReplaceBoosterEvent event;
        event.StartBoosterEvent(Board(), step);
        Resolve(event);
        for (const int block : blocks) EXPECT_EQ(Count(block), 1) << block << " at step " << step;
    }
}

} // namespace
} // namespace game
