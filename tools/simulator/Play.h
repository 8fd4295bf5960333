#pragma once

#include "simulator/Bots.h"

namespace simulator {

/// A tapped group by its size: up to 3 blocks, 4, 5 to 11, and more.
enum class CountMatchType { Normal, Missile, Specal, Rainbow };

/// How one round went. It travels between processes, so it holds plain numbers only.
struct Play {
    bool isWon = false;
    bool hasHung = false; ///< The board didn't come to rest, or offered no move.
    int moves = 0;
    int score = 0; ///< Without the bonus for spare moves.
    int blocksPopped = 0;
    int specialsTapped = 0; ///< Alone, or to join two.
    int firstChoices = 0;   ///< The moves that the first look offered.
    int recolorings = 0;
    int limitedRegen = 0; ///< The recolourings in a row, if it was lost at their limit.
    int bonusScore = 0;
    int phase = 1;
    int ticks = 0;
    std::array<int, 4> matches{}; ///< By `CountMatchType`.
};

/// Picks one of the moves; there is at least one.
using Chooser = std::function<const PuzzleMove&(Round&, std::span<const PuzzleMove>, Random& whim)>;
Chooser ChooserOf(Bot bot);

/// Notices a round that goes ten seconds without a point or a recolouring: a long chain and its refill may take more
/// than that together.
class Patience {
public:
    /// Call it once a tick. Its failure says what the board is doing.
    Result<> Wait(Round& round);

private:
    std::pair<int, int> mProgress;
    int mTicks = 0;
};

/// Plays a round from its start, with all chance fixed by the seed. It never ticks the engine itself.
class BotPlayer {
public:
    BotPlayer(Round& round, Chooser chooser, uint64_t seed);

    /// Call it once a tick. False when the round has ended or hangs.
    bool Step();
    Play Outcome() const;

private:
    void Make(std::span<const PuzzleMove> moves);

    Round& mRound;
    Chooser mChooser;
    Random mWhim;
    Patience mPatience;
    Play mPlay;
};

/// Ticks until the round has ended or there is a move to make, and answers those moves. Fails when patience ends.
Result<std::vector<PuzzleMove>> WaitForMoves(Round& round);

/// Ticks while a `BotPlayer` plays.
Play PlayRound(Round& round, Chooser chooser, uint64_t seed);
Play PlayRound(Round& round, Bot bot, uint64_t seed);

} // namespace simulator
