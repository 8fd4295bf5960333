#pragma once

#include "engine/core/Enum.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "simulator/Round.h"

#include <span>

/// Plays the real board without a screen, many times faster than a player.
namespace simulator {

/// `Careless` is the goal-seeker, who overlooks every second group or special, and taps at random one move in four.
NAMED_ENUM(Bot, AnyGroup, LargestGroup, GoalSeeker, Careless, GoalAvoider);

/// Among moves that it likes equally, `whim` decides. There must be at least one.
const PuzzleMove& Choose(Bot bot, PuzzleBoard& board, const GameState& state, std::span<const PuzzleMove> moves,
                         Random& whim);
const PuzzleMove& Choose(Bot bot, Round& round, std::span<const PuzzleMove> moves, Random& whim);

} // namespace simulator
