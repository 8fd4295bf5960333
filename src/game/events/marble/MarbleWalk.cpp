/*
 * Works out a whole throw in advance, following arrows from stop to stop, and returns each leg,
 * the resting place and the laps.
 */
#include "game/events/marble/MarbleWalk.h"

#include "game/tables/rows/EventRows.h"

namespace game {

int OnRing(int position, int cells) {
    // In C++ the remainder of a negative number is negative. On 20 cells, -1 stays -1, and adding
    // 20 turns it into 19.
    return (position % cells + cells) % cells;
}

MarbleWalk WalkFrom(const RowList<EventMarbleBoard>& board, int position, int thrown) {
    const int cells = static_cast<int>(board.size());
    MarbleWalk walk{.position = position};
    // Arrows that point at each other would never let it rest.
    for (int steps = thrown; steps != 0 && std::ssize(walk.legs) <= cells;) {
        const int goal = walk.position + steps;
        // The loop ends once there are more legs than cells, so 20 cells allow 21 legs at most.
        walk.legs.push_back(steps);
        // From 18, a 5 on 20 cells leads to 23, which is one lap; stopping exactly on the start
        // counts as well. Going backwards over the start takes no lap away.
        walk.laps += std::max(0, goal / cells);
        walk.position = OnRing(goal, cells);
        const EventMarbleBoard& cell = *board[walk.position];
        const bool isArrow =
            cell.cellType == MarbleBoardCellType::FORWARD || cell.cellType == MarbleBoardCellType::BACK;
        // Both kinds of arrow use the parameter as it stands, so its sign, not the cell type, sets
        // the direction.
        steps = isArrow ? cell.parameter : 0;
    }
    return walk;
}

} // namespace game
