#pragma once

#include "engine/core/Result.h"
#include "game/frame/Game.h"

namespace game {

struct Level;

/// Why a board would refuse this level, as far as that can be told without a board.
Result<> CheckPlayable(const Level& level);

} // namespace game
