/*
 * Puts kinds of pieces that move or make others on one small board and plays random taps on it.
 * Each mix of the table becomes a test of its own, run with one or more seeds. After chosen taps
 * the board must rest in order, no two centre pieces may share a cell, and the number of balloons
 * must be what it was at the start.
 */
#include "game/frame/Collections.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "support/BoardTest.h"
#include "support/Soak.h"

namespace game {
namespace {

constexpr int kBalloon = 430;

// The name becomes part of the test's name, so it may hold only letters, digits and underscores.
// The drawing holds the settings of the lettered pieces first and the rows of the board after
// them.
struct Mix {
    const char* name;
    const char* drawing;
};

// The high hit counts give the bosses room to stay in play through the taps, and drops bring in
// new bombs or other pieces meanwhile. Every drawing has at least one i, a balloon, as the count
// of balloons would otherwise prove nothing.
const Mix kMixes[] = {
    {"HareAmongBalloonsRopesAndRails", R"(A: hare, 99 hits
                                          B: train, via 6,5
                                          monkeys: columns 3, slow
                                          drops: 30 *
                                          AA...i.
                                          AA.....
                                          .i....B
                                          ....*..
                                          ..i....
                                          .......
                                          .......)"},
    {"MakersSideBySide", R"(A: fox, 99 hits
                            B: robot, 99 hits
                            C: yeti, 99 hits
                            D: snail, 99 hits
                            drops: 30 *
                            AA.i.BB
                            AA...BB
                            ...i...
                            CC...DD
                            CC...DD
                            .......
                            .......)"},
    {"WalkersCrossingEachOtherAndARail", R"(A: crab, 99 hits, to 6,2
                                            B: muncher, to 2,5, eats 99 red
                                            C: jelly, to 4,6
                                            D: train, via 6,4
                                            drops: 30 *
                                            .i..C..
                                            ..B....
                                            A......
                                            .....i.
                                            D......
                                            .......
                                            .......)"},
    {"ExpressUnderFireFromYetiAndFox", R"(A: yeti, 99 hits
                                          B: fox, 99 hits
                                          C: express, via 6,2
                                          drops: 30 k
                                          AA...BB
                                          AA...BB
                                          C......
                                          ..k.k..
                                          .i.....
                                          ...k...
                                          .......)"},
};

class KindsTogether : public BoardTest, public testing::WithParamInterface<Mix> {
protected:
    // Counts by family, not by a single block id, so that a balloon of another variant is
    // included.
    size_t Balloons() const { return CollectTilesByID(Board(), kBalloon, IdKind::Family).size(); }

    /// Names the cells that two pieces share.
    std::string Overlaps() const {
        // Walks over the cells, not over pairs of pieces, so that a piece of several cells is
        // checked in each of them. An empty result means that no cell is shared.
        std::string found;
        const TileList pieces = Grid().GetAvailableCenterTiles();
        for (int index = 0; index < Board().CurrentLevel().GetTotalCount(); ++index) {
            const Cell cell = Grid().CellOf(index);
            const auto isIn = [&](Ref<Tile> tile) {
                // A piece with a RigBody can lie off the grid, so it belongs to the cell nearest
                // to its position; another piece is asked which cells it covers.
                return tile->RigBody() ? Grid().NearestCell(tile->GetPosition()) == cell : tile->Covers(cell);
            };
            // A cell is named once, however many pieces lie in it.
            if (std::ranges::count_if(pieces, isIn) > 1) found += fmt::format("two pieces at {},{}; ", cell.x, cell.y);
        }
        return found;
    }
};

TEST_P(KindsTogether, SoakOfCalmAndHastyTapsLeavesOrderAndEveryBalloon) {
    const Level level = LevelOf(GetParam().drawing, "colors: red blue green purple\n goals: 9999 red\n");
    for (int seed = 1; seed <= (IsSoak() ? 12 : 1); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Chance::Get().Reseed(seed);
        Random chance(seed);
        mRound.hasStarted = false;
        Begin(level);
        // Counted after Begin, since each seed sets the level up again.
        const size_t balloons = Balloons();
        for (int tap = 1; tap <= 24; ++tap) {
            const std::vector<PuzzleMove> moves = Board().ListMoves();
            if (!moves.empty()) Board().MakeMove(GetRandomItem(moves, chance));
            TickFor(chance.Range(0.1f, 0.65f));
            // Taps 1 to 8 are calm: the board is checked after each. From then on only taps 16 and
            // 24 are, so the seven before each of them run into one another.
            if (tap > 8 && tap % 8 != 0) continue;
            // The order matters: pieces on the move may pass over the same cell, so overlaps and
            // balloons are looked at only once the board rests.
            ASSERT_TRUE(TickUntil([this] { return Board().IsResting() && Disorder().empty(); }, 20))
                << "tap " << tap << ": " << Disorder() << Shown() << Board().Conditions().Describe();
            ASSERT_EQ(Overlaps(), "") << "tap " << tap << ": " << Shown();
            // Neither taps nor the other pieces may remove a balloon, and none may be added.
            ASSERT_EQ(Balloons(), balloons) << "tap " << tap;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Blocks, KindsTogether, testing::ValuesIn(kMixes),
                         [](const auto& each) { return each.param.name; });

} // namespace
} // namespace game
