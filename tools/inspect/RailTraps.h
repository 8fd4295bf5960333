#pragma once

#include "inspect/LevelTraps.h"

namespace inspect {

/// The part of `FindLevelTraps` that is about trains, chains and monkeys.
std::vector<std::string> FindRailTraps(const game::Level& level, const BlockLookup& blocks);

} // namespace inspect
