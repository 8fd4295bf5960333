#pragma once

#include "inspect/LevelTraps.h"

namespace inspect {

/// The traps of balloons and sorters.
std::vector<std::string> FindObstacleTraps(const game::Level& level, const BlockLookup& blocks);

} // namespace inspect
