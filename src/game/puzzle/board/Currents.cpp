/*
 * Finds how rising blocks can fill a grid, by a search in which going up is free and each step
 * aside costs one. It starts at the entry columns and inlets; each round climbs as far as it can,
 * then steps aside to form the next round's front.
 */
#include "game/puzzle/board/Currents.h"

#include <algorithm>

namespace game {
namespace {

// Inlets alone make no column an entry.
bool IsEntry(const FlowGrid& grid, int column) {
    return (grid.entryColumns.empty() && grid.inlets.empty()) || std::ranges::count(grid.entryColumns, column) > 0;
}

std::vector<int> SortedShadow(const FlowGrid& grid, const std::vector<int>& away) {
    std::vector<int> shadow;
    for (int cell = 0; cell < grid.Count(); ++cell) {
        if (away[cell] > 0) shadow.push_back(cell);
    }
    std::ranges::sort(shadow, std::greater(), [&](int cell) { return std::pair(away[cell], cell); });
    return shadow;
}

} // namespace

Currents FindCurrents(const FlowGrid& grid) {
    Currents currents{.away = std::vector(grid.Count(), Currents::kUnreached),
                      .source = std::vector(grid.Count(), Currents::kUnreached)};
    std::vector<int> front;
    const auto reach = [&](int cell, int away, int source) {
        // The first way to arrive is kept. As `away` grows round by round, it has the fewest steps
        // aside.
        if (!grid.IsOpen(cell) || currents.Reaches(cell)) return;
        currents.away[cell] = away;
        currents.source[cell] = source;
        front.push_back(cell);
    };

    for (int column = 0; column < grid.width; ++column) {
        const int bottom = grid.CellAt(column, grid.height - 1);
        if (IsEntry(grid, column) && !grid.HasWallBelow(bottom)) reach(bottom, 0, column);
    }
    for (const int cell : grid.inlets) reach(cell, 0, Currents::kFromInlet);
    // In a 3 by 3 grid where only cell 4 is fixed, cells 0 and 2 are reached by rising, then cell
    // 1 from cell 0, with `away` 1 and `source` 0.
    for (int away = 0; !front.empty(); ++away) {
        for (size_t i = 0; i < front.size(); ++i) { // NOLINT(modernize-loop-convert): the list grows
            const int above = front[i] - grid.width;
            if (!grid.HasWallBelow(above)) reach(above, away, currents.source[front[i]]);
        }
        // The front is emptied first, so that cells reached from here wait for the next round.
        for (const int cell : std::exchange(front, {})) {
            for (const int side : {-1, 1}) {
                if (grid.IsOpenTowards(cell, side)) reach(cell + side, away + 1, currents.source[cell]);
            }
        }
    }
    currents.shadow = SortedShadow(grid, currents.away);
    return currents;
}

std::vector<int> FindUnreachableCells(const FlowGrid& grid) {
    const Currents currents = FindCurrents(grid);
    std::vector<int> unreachable;
    for (int cell = 0; cell < grid.Count(); ++cell) {
        // A hollow that is open only from above is listed too, since the search never goes down.
        if (grid.IsOpen(cell) && !currents.Reaches(cell)) unreachable.push_back(cell);
    }
    return unreachable;
}

} // namespace game
