#pragma once

#include "engine/core/Random.h"
#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {

/// Sets drawn pairs of special blocks side by side, taps them, and counts how often each has combined.
class PairLayer {
public:
    PairLayer();

    /// False, with nothing done, if the board has no two colour blocks side by side.
    bool LayAndTap(PuzzleBoard& board, Random& whim);
    int TimesOfTheRarest() const;

private:
    /// By two block ids, the lower first.
    std::map<std::pair<int, int>, int> mTimes;
};

} // namespace game
