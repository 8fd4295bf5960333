#pragma once

#include "engine/core/Result.h"
#include "game/frame/Game.h"

namespace game {

struct Level;

/// Why a board would refuse this level, as far as that can be told without a board.
Result<> CheckPlayable(const Level& level);
/// Part of that. A train finds its way by its cell, so it would go round for ever on a rail that holds a cell twice.
Result<> CheckRails(const Level& level);

} // namespace game
