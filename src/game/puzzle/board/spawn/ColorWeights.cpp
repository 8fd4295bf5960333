/*
 * Raises one of the leading colour weights and turns a fraction into a colour by walking through
 * the weights.
 */
#include "game/puzzle/board/spawn/ColorWeights.h"

#include "game/frame/Collections.h"

namespace game {

ColorWeights WithBonus(ColorWeights weights, int bonus, Random& random) {
    if (bonus <= 0 || weights.empty()) return weights;
    std::vector<ColorWeight*> candidates;
    for (ColorWeight& entry : weights) {
        if (entry.weight == weights.front().weight) candidates.push_back(&entry);
    }
    int& favoured = GetRandomItem(candidates, random)->weight;
    // Added in 64 bits, so a huge bonus stops at the limit instead of overflowing.
    favoured = static_cast<int>(std::min<int64_t>(int64_t{favoured} + bonus, std::numeric_limits<int>::max()));
    std::ranges::stable_sort(weights, {}, &ColorWeight::weight);
    std::ranges::reverse(weights);
    return weights;
}

BlockColor ColorAt(const ColorWeights& weights, float fraction) {
    double total = 0;
    for (const ColorWeight& entry : weights) total += entry.weight;
    // With weights 3 and 1, 0.7 gives 2.8, rounded to 3: the second colour.
    double drawn = std::nearbyint(fraction * total);
    for (const auto [color, weight] : weights) {
        if (drawn < weight) return color;
        drawn -= weight;
    }
    return weights.back().color;
}

} // namespace game
