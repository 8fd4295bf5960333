#pragma once

#include "engine/core/Service.h"

#include <cstdint>

namespace engine {

/// A source of chance that gives the same numbers for the same seed on every machine.
class Random {
public:
    explicit Random(uint64_t seed = 0) : mState(seed) {}

    /// From `min` to `max - 1`. An empty range gives `min` and draws nothing.
    int Range(int min, int max);
    /// From `min` to `max`, both included.
    float Range(float min, float max);
    uint64_t Next();

private:
    uint64_t mState;
};

/// The sources that the whole program shares, all begun from one seed.
class Chance : public Service<Chance> {
public:
    explicit Chance(uint64_t seed) { Reseed(seed); }

    void Reseed(uint64_t seed);
    uint64_t Seed() const { return mSeed; }

    /// For all that decides how a game goes.
    Random& Rules() { return mRules; }
    /// For shuffling lists.
    Random& Shuffles() { return mShuffles; }
    /// For what is only seen or heard, so that one spark more never changes a game.
    Random& Looks() { return mLooks; }

private:
    uint64_t mSeed = 0;
    Random mRules;
    Random mShuffles;
    Random mLooks;
};

} // namespace engine
