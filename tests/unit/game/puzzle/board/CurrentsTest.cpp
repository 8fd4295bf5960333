/*
 * Blocks enter a grid at the bottom and rise, stepping aside where something is in the way. The
 * tests draw small grids and compare, as text, how many steps each cell lies to the side and which
 * cells can't be reached.
 */
#include "game/puzzle/board/Currents.h"

#include "support/FloatingBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

/// Each cell's steps to the side; '#' where it is closed, '!' where it is named as unreachable.
std::string Picture(const FlowGrid& grid) {
    const Currents currents = FindCurrents(grid);
    std::string picture;
    for (const int away : currents.away) picture += away == Currents::kUnreached ? "#" : std::to_string(away);
    // The cell serves as an index into the text, which holds only while each number has one digit
    // and no spaces are in yet.
    for (const int cell : FindUnreachableCells(grid)) picture[cell] = '!';
    // Going from the last row to the first keeps the earlier offsets valid.
    for (int row = grid.height - 1; row > 0; --row) picture.insert(grid.CellAt(0, row), " ");
    return picture;
}

TEST(CurrentsTest, BlocksRiseAndStepAsideButNeverSink) {
    const struct {
        const char* name;
        const char* rows;
        // With no columns named, blocks enter along the whole bottom row.
        std::vector<int> entries;
        const char* expected;
    } cases[] = {
        {"above a bar", "..... ..... .###. .....", {}, "01210 01210 0###0 00000"},
        {"a cup, with diagonal gaps", "..... .#.#. ..#.. .....", {}, "01210 0#!#0 00#00 00000"},
        {"a slope shades like a stone", ".. L. ..", {}, "10 #0 00"},
        {"no way round the edge", ".#. .## .#.", {0}, "0#! 0## 0#!"},
        {"one entry", "... ...", {2}, "210 210"},
        {"a closed entry", ".. #.", {0}, "!! #!"},
    };
    for (const auto& each : cases) {
        FlowGrid grid = GridOf(each.rows);
        grid.entryColumns = each.entries;
        EXPECT_EQ(Picture(grid), each.expected) << each.name;
    }
}

} // namespace
} // namespace game
