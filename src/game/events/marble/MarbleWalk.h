#pragma once

#include "game/tables/TableStore.h"

namespace game {

struct EventMarbleBoard;

/// The way of one throw over the board. It is worked out before anything moves.
struct MarbleWalk {
    /// How many cells the piece goes: what was thrown, and then what each arrow adds where it stops. Backwards below 0.
    std::vector<int> legs;
    int position = 0; ///< Where it rests, counted from the start.
    int laps = 0;     ///< How often it comes over the start forwards.
};

MarbleWalk WalkFrom(const RowList<EventMarbleBoard>& board, int position, int thrown);
/// The position after so many cells more, or fewer, on a ring of `cells`.
int OnRing(int position, int cells);

} // namespace game
