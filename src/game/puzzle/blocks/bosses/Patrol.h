#pragma once

#include "game/puzzle/board/level/Cell.h"

namespace game {

/// The way of a boss that walks to and fro between two cells of a row or a column.
class Patrol {
public:
    Patrol() = default;
    /// Along the column if both cells lie in one, and otherwise along the row of `start`.
    Patrol(Cell start, Cell end);

    /// The cell after this one. At either end it turns round; on a way of one cell it stays.
    Cell NextStep(Cell from);

private:
    Cell mMinPoint;
    Cell mMaxPoint;
    Cell mStep;
};

} // namespace game
