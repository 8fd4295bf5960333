#pragma once

#include "engine/core/Assert.h"
#include "game/frame/Game.h"

#include <vector>

namespace game {

/// Which cells of a background have a floor. Unlike in a level, row 0 is the lowest.
class TileGrid {
public:
    TileGrid(int columns, int rows, bool isSolid) : mColumns(columns), mRows(rows), mCells(columns * rows, isSolid) {}

    int W() const { return mColumns; }
    int H() const { return mRows; }
    bool IsInside(int x, int y) const { return x >= 0 && x < mColumns && y >= 0 && y < mRows; }
    /// No cell outside the grid is solid.
    bool IsSolid(int x, int y) const { return IsInside(x, y) && mCells[x + y * mColumns]; }
    void SetSolid(int x, int y, bool isSolid) {
        ASSERT(IsInside(x, y));
        mCells[x + y * mColumns] = isSolid;
    }

private:
    int mColumns;
    int mRows;
    std::vector<bool> mCells;
};

} // namespace game
