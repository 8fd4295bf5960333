#pragma once

#include "inspect/LevelTraps.h"

namespace inspect {

/// What keeps a level's bosses from doing what the level's maker wants of them.
std::vector<std::string> FindBossTraps(const game::Level& level, const BlockLookup& blocks);

} // namespace inspect
