#pragma once

#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// How a rail's picture lies in its cell. Unturned, a straight one runs across, and a bend from the left edge down.
struct RailShape {
    bool isBend = false;
    float degrees = 0;
};

/// Straight across for a cell that is not on that rail.
RailShape ShapeOfRail(const Level& level, int group, Cell cell);

} // namespace game
