/*
 * Draws repeatable numbers by stepping a 64-bit state and mixing it, and splits one seed into
 * separate streams.
 */
#include "engine/core/Random.h"

namespace engine {

// SplitMix64.
uint64_t Random::Next() {
    uint64_t mixed = mState += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    return mixed ^ (mixed >> 31);
}

int Random::Range(int min, int max) {
    if (max <= min) return min;
    // Widened first, since `max - min` can exceed an `int`, as from -2000000000 to 2000000000.
    const auto count = static_cast<uint64_t>(int64_t{max} - min);
    return static_cast<int>(min + static_cast<int64_t>(Next() % count));
}

float Random::Range(float min, float max) {
    constexpr uint64_t kSteps = (1 << 24) - 1; // As many as a float can tell apart.
    return min + (max - min) * (static_cast<float>(Next() & kSteps) / kSteps);
}

void Chance::Reseed(uint64_t seed) {
    mSeed = seed;
    // The order of these draws decides each stream's seed; swapping them changes what a given seed
    // yields.
    Random seeds(seed);
    mRules = Random(seeds.Next());
    mShuffles = Random(seeds.Next());
    mLooks = Random(seeds.Next());
}

} // namespace engine
