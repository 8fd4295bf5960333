#pragma once

#include "simulator/Play.h"

namespace simulator {

/// So many rounds of one stage. They take the seeds from `firstSeed` on.
struct Order {
    RoundPlan plan;
    Chooser chooser;
    int count = 0;
    uint64_t firstSeed = 0;
};

/// The seed of the first round, for a seed that a person has chosen.
constexpr uint64_t FirstSeedOf(uint64_t seed) {
    return seed * 1'000'000;
}

/// What has come of an order. Rounds are missing only if its stage can't be built or a process has died.
struct Harvest {
    std::vector<Play> plays;
    bool isWhole = true;
};

/// A harvest for each order. There is one process for each core, since the engine's services are one to a process;
/// each begins as a copy of this one, whose engine must not have drawn yet.
std::vector<Harvest> PlayAll(std::span<const Order> orders, const std::function<void(int played)>& onProgress = {});

} // namespace simulator
