#pragma once

#include "engine/core/Random.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/rows/BlockRows.h"

#include <map>

namespace game {

/// Block ids by the number of their cell and by their layer.
using DrawnBlocks = std::map<std::pair<int, TileLayer>, int>;

/// What the level's random spawners put in their cells in place of the level's own pieces. Each deals out so many of
/// its main block, and for the other cells its sub blocks in turn. It passes over a cell in which an earlier spawner
/// has taken the block's layer.
DrawnBlocks DrawRandomBlocks(const Level& level, Random& random);

} // namespace game
