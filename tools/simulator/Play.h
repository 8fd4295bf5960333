#pragma once

#include "simulator/Bots.h"

namespace simulator {

/// How one round went.
struct Play {
    bool isWon = false;
    bool hasHung = false; ///< The board didn't come to rest, or offered no move.
    int moves = 0;
    int score = 0; ///< Without the bonus for spare moves.
    int blocksPopped = 0;
    int specialsTapped = 0; ///< Alone, or to join two.
    int firstChoices = 0;   ///< The moves that the first look offered.
    int recolorings = 0;
};

/// Ticks until the round has ended or there is a move to make, and answers those moves. Fails after ten seconds
/// without a point or a recolouring: a long chain and its refill may take more than that together.
Result<std::vector<PuzzleMove>> WaitForMoves(Round& round);

/// From the start, with all chance fixed by the seed, until the round ends.
Play PlayRound(Round& round, Bot bot, uint64_t seed);

} // namespace simulator
