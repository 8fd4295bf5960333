#pragma once

#include "engine/core/Random.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

struct ColorWeight {
    BlockColor color;
    int weight;
    bool operator==(const ColorWeight&) const = default;
};
/// Their order counts.
using ColorWeights = std::vector<ColorWeight>;

/// Help for a player who keeps losing: one of the colours that weigh as much as the first gets the bonus. The answer
/// is ordered from heavy to light, equal ones reversed.
ColorWeights WithBonus(ColorWeights weights, int bonus, Random& random);

/// The colour at `fraction` (0 to 1) of all weights, which must not be empty. Rounding takes half a unit of weight
/// from the first colour and gives it to the last; the levels are tuned with that.
BlockColor ColorAt(const ColorWeights& weights, float fraction);

} // namespace game
