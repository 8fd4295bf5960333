// What FlowTest.cpp measures with bare blocks must also hold with all the rules of the game on.

#include "engine/core/Text.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/FloatingBoard.h"
#include "support/GameTest.h"

namespace app {

using namespace simulator;
namespace {

// Each pop costs a wait and two seconds of ticks, so under AddressSanitizer, which slows the
// program, a fifth of the pops must do.
constexpr int kPops = __has_feature(address_sanitizer) ? 20 : 100;

// Draws the grid as level text. The break comes before column 0, so it ends the goals line as well
// as the row above. The cell's number picks its sign, 0 to 3 giving ".", "#", "L" and "R", so the
// string must keep the order of the enum. The goal of 99999 keeps a round from being won while the
// pops go on.
Level LevelOf(const FlowGrid& grid) {
    std::string drawing = "colors: red blue green yellow purple\ngoals: 99999 red";
    for (int cell = 0; cell < grid.Count(); ++cell) {
        if (grid.ColumnOf(cell) == 0) drawing += '\n';
        drawing += ".#LR"[static_cast<int>(grid.cells[cell])];
    }
    return DrawnLevel(drawing);
}

class FlowInPlay : public GameTest, public testing::WithParamInterface<std::pair<const std::string, FlowGrid>> {};

TEST_P(FlowInPlay, TwoSecondsAfterAPopEachCellHoldsItsBlock) {
    const FlowGrid& ground = GetParam().second;
    const Currents currents = FindCurrents(ground);
    // One move more than there are pops, so that the last pop doesn't use up the limit.
    Round& round = **Round::Start(RoundPlan::ForLevel(LevelOf(ground)).WithMoves(kPops + 1));
    const PuzzleTileGrid& grid = round.Board().Grid();
    Random whim(7);

    for (int pop = 0; pop < kPops; ++pop) {
        const auto moves = simulator::WaitForMoves(round);
        ASSERT_TRUE(moves && !moves->empty()) << "pop " << pop;
        // Even pops take the largest group and odd ones any, so both big and small holes have to
        // fill.
        const auto bot = pop % 2 == 0 ? simulator::Bot::LargestGroup : simulator::Bot::AnyGroup;
        const PuzzleMove& chosen = Choose(bot, round, *moves, whim);
        // Read before the move is made, since the tapped block may be gone after it.
        const bool isSpecial = chosen.tapped->GetBlockType() != BlockType::Normal;
        ASSERT_TRUE(round.Board().MakeMove(chosen));
        if (isSpecial) ASSERT_TRUE(TickUntil([&] { return round.Board().IsStill(); })); // Its show comes first.
        TickFor(2);

        int cells = 0;
        int inPlace = 0;
        for (int index = 0; index < ground.Count(); ++index) {
            // Closed cells, and those that no current reaches, can't be expected to fill.
            if (!ground.IsOpen(index) || !currents.Reaches(index)) continue;
            const Tile* block = grid.GetTopLayerTile(grid.CellOf(index));
            ASSERT_TRUE(block) << "cell " << index << " after pop " << pop << (isSpecial ? ", a special" : "");
            ++cells;
            inPlace += Distance(block->GetPosition(), grid.GetTilePos(grid.CellOf(index))) <= 0.1f * kCellSize;
        }
        // A few blocks may still be on their way: of 60 cells, 57 must hold theirs within a tenth
        // of a cell.
        ASSERT_GE(inPlace, 0.95f * static_cast<float>(cells))
            << "after pop " << pop << (isSpecial ? ", a special" : "");

        for (const PuzzleMove& move : round.Board().ListMoves()) {
            if (move.tapped->GetBlockType() != BlockType::Normal) continue;
            // A group is whole: no block of its colour lies beside it on the grid.
            for (const Ref<Tile>& tile : move.tiles) {
                const auto [x, y] = grid.NearestCell(tile->GetPosition());
                for (const Cell beside : {Cell{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}}) {
                    const Tile* other = grid.IsInside({x, y}) ? grid.GetTopLayerTile(beside) : nullptr;
                    if (!other || other->BlockID() != tile->BlockID() || !grid.IsInside(beside)) continue;
                    // A count of 0 means the group was cut short, and 2 that it lists the block
                    // twice.
                    ASSERT_EQ(std::ranges::count(move.tiles, other, &Ref<Tile>::Get), 1) << "after pop " << pop;
                }
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, FlowInPlay, testing::ValuesIn(MeasuredBoards()),
                         [](const auto& each) { return each.param.first; });

} // namespace
} // namespace app
