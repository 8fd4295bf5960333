#pragma once

#include "game/puzzle/board/level/Level.h"

#include <functional>

namespace inspect {

/// A row of the block table, or null.
using BlockLookup = std::function<const game::BlockData*(int index)>;

/// What loads without complaint and still spoils a level: a sentence for each. Needs no play.
std::vector<std::string> FindLevelTraps(const game::Level& level, const BlockLookup& blocks);

} // namespace inspect
