/*
 * Draws random numbers and settles chances, taking its values from the generator passed in.
 * Percent and per mille rolls all end in `Roll`, fractions being cut to whole units first. Some
 * arguments skip the draw, so changing such a shortcut shifts what the generator yields
 * afterwards.
 */
#include "game/frame/spare/Chances.h"

#include "game/frame/spare/Numbers.h"

namespace game {
namespace {

// Draws 1 to `outOf`, so a chance of 30 in 100 passes on 1 to 30. A negative chance never passes,
// yet still draws.
bool Roll(int chance, int outOf, Random& random) {
    return chance != 0 && random.Range(1, outOf + 1) <= chance;
}

} // namespace

int Math::RandomInt(int min, int max, Sign sign, Random& random) {
    if (min > max) std::swap(min, max);
    // Not `Range`, whose upper bound would overflow at the largest int.
    const auto count = static_cast<uint64_t>(int64_t{max} - min + 1);
    // From 1 to 6, `count` is 6, the remainder 0 to 5 and the result 1 to 6.
    const auto drawn = min + static_cast<int64_t>(random.Next() % count);
    return static_cast<int>(sign == Sign::Random ? drawn * RandomSign(random) : drawn);
}

int Math::RandomSign(Random& random) {
    return random.Range(0, 3) != 0 ? 1 : -1;
}

bool Math::RandomBool(Random& random) {
    return random.Range(0, 2) == 0;
}

float Math::RandomFloat(float min, float max, Random& random) {
    if (min > max) std::swap(min, max);
    return std::clamp(random.Range(min, max), min, max);
}

float Math::RandomFloat01(Random& random) {
    return RandomFloat(0, 1, random);
}

bool ToRandomProb(int percent, Random& random) {
    return Roll(percent, 100, random);
}

bool ToRandomProb(float fraction, Random& random) {
    return Roll(ToPercentage(fraction), 100, random);
}

bool ToRandomProb2(int perMille, Random& random) {
    return Roll(perMille, 1000, random);
}

bool ToRandomProb2(float fraction, Random& random) {
    return Roll(ToPercentage2(fraction), 1000, random);
}

int ToRandomMul(int value, float min, float max, Random& random) {
    // Rounds towards minus infinity: a factor of 1.25 makes 10 into 12, but -10 into -13.
    return value == 0 ? 0 : FloorToInt(random.Range(min, max) * static_cast<float>(value));
}

} // namespace game
