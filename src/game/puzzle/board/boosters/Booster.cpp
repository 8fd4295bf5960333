/*
 * Passes the stored targets to the board with at least one blow each: a count of 0 or -2 becomes
 * 1.
 */
#include "game/puzzle/board/boosters/Booster.h"

#include "game/puzzle/board/PuzzleBoard.h"

namespace game {

void Booster::ExplodeTargets(PuzzleBoard& board, Cause cause, int explodeCount, Callback callback) const {
    if (!mTargets.empty())
        board.ExplodeGeneratedBooster(mTargets, kDelay, std::max(1, explodeCount), cause, std::move(callback));
    else if (callback) callback();
}

} // namespace game
