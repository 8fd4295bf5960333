#pragma once

#include "engine/core/Enum.h"
#include "game/frame/Game.h"

#include <vector>

namespace game {

/// What rising blocks meet in a cell. A slope is solid at its upper left or right, and leads them to the other side.
NAMED_ENUM(FlowCell, Open, Fixed, SlopeLeft, SlopeRight);

/// The thin walls on two borders of a cell. The other two borders belong to its neighbours.
struct FlowWalls {
    bool below = false;
    bool right = false;

    bool operator==(const FlowWalls&) const = default;
};

/// The cells that a player sees, numbered row by row from the top left.
struct FlowGrid {
    int width = 0;
    int height = 0;
    std::vector<FlowCell> cells;
    /// The columns under which blocks come in. With neither these nor inlets, they come in under all columns.
    std::vector<int> entryColumns;
    /// The cells above the bottom row in which new blocks appear.
    std::vector<int> inlets;
    /// For each cell; empty for none at all.
    std::vector<FlowWalls> walls;

    int Count() const { return width * height; }
    int CellAt(int column, int row) const { return row * width + column; }
    int ColumnOf(int cell) const { return cell % width; }
    int RowOf(int cell) const { return cell / width; }
    bool HasColumn(int column) const { return column >= 0 && column < width; }
    /// A number above or below the grid is no open cell.
    bool IsOpen(int cell) const { return cell >= 0 && cell < Count() && cells[cell] == FlowCell::Open; }
    bool HasWallBelow(int cell) const { return cell >= 0 && cell < std::ssize(walls) && walls[cell].below; }
    /// `side` is -1 for the left, 1 for the right.
    bool HasWallBeside(int cell, int side) const { return !walls.empty() && walls[side < 0 ? cell - 1 : cell].right; }
    /// Whether a column lies on that side of the cell, and no wall before it.
    bool IsOpenTowards(int cell, int side) const {
        return HasColumn(ColumnOf(cell) + side) && !HasWallBeside(cell, side);
    }
};

/// How blocks get to each cell: they rise and step aside, but never sink or slip through a diagonal gap.
struct Currents {
    static constexpr int kUnreached = -1;
    static constexpr int kFromInlet = -2;

    /// For each cell, the fewest steps to the side on the way there.
    std::vector<int> away;
    /// For each cell, the column under which that way begins, or one of the two constants.
    std::vector<int> source;
    /// The cells that nothing rises into by itself: farthest first, then lowest first.
    std::vector<int> shadow;

    bool Reaches(int cell) const { return away[cell] != kUnreached; }
};

Currents FindCurrents(const FlowGrid& grid);

/// The open cells that would stay empty for good.
std::vector<int> FindUnreachableCells(const FlowGrid& grid);

} // namespace game
