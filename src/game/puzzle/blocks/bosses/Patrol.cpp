/*
 * Keeps a straight way as its bounds and a step of one cell, which is reversed when it would leave
 * them.
 */
#include "game/puzzle/blocks/bosses/Patrol.h"

#include <algorithm>

namespace game {

Patrol::Patrol(Cell start, Cell end) {
    if (end.x != start.x) end.y = start.y;
    mMinPoint = {std::min(start.x, end.x), std::min(start.y, end.y)};
    mMaxPoint = {std::max(start.x, end.x), std::max(start.y, end.y)};
    // From (2, 5) to (6, 5) the step is (1, 0); equal cells give (0, 0).
    mStep = {std::clamp(end.x - start.x, -1, 1), std::clamp(end.y - start.y, -1, 1)};
}

Cell Patrol::NextStep(Cell from) {
    const Cell ahead{from.x + mStep.x, from.y + mStep.y};
    if (ahead.x >= mMinPoint.x && ahead.x <= mMaxPoint.x && ahead.y >= mMinPoint.y && ahead.y <= mMaxPoint.y) {
        return ahead;
    }
    mStep = {-mStep.x, -mStep.y};
    return {from.x + mStep.x, from.y + mStep.y};
}

} // namespace game
