#pragma once

#include "game/puzzle/board/boosters/ReplaceBooster.h"

namespace game {

/// The gift of the booster event: when a stage begins, some colour blocks turn into bombs.
class ReplaceBoosterEvent {
public:
    /// Chooses as many as the event's table gives for that grade, and answers them. None without such a row.
    const TileList& StartBoosterEvent(PuzzleBoard& board, int level);
    void Resolve(PuzzleBoard& board, Booster::Callback callback) const {
        mReplaceBooster.Resolve(board, std::move(callback));
    }
    /// For the caller to play over each new bomb.
    int GetReplaceFxIndex() const { return mReplaceFxIndex; }

private:
    ReplaceBooster mReplaceBooster;
    int mReplaceFxIndex = 0;
};

} // namespace game
