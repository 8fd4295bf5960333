#pragma once

#include "simulator/Play.h"

namespace simulator {

/// One round that is to be played.
struct Order {
    int stage = 0;
    int moves = 0;
    Bot bot{};
    uint64_t seed = 0;
};

/// A play for each order. There is one process for each core, since the engine's services are one to a process;
/// each begins as a copy of this one, whose engine must not have drawn yet.
Result<std::vector<Play>> PlayAll(std::span<const Order> orders);

} // namespace simulator
