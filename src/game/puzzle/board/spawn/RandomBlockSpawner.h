#pragma once

#include "engine/core/Random.h"
#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {

/// What the level's random spawners put in their cells in place of the level's own pieces: block ids by cell.
/// Each deals out so many of its main block, and for the other cells its sub blocks in turn.
std::map<int, int> DrawRandomBlocks(const Level& level, Random& random);

} // namespace game
