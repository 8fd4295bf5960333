#pragma once

#include <cstdint>

namespace game {

bool OnPimCostumeChange(const struct PimCostumeChangeMsg&);
/// Dresses a resident.
struct PimCostumeChangeMsg {
    int64_t pimId = 0;
    int costumeIndex = 0; ///< An item; 0 takes the costume off.

    static constexpr auto kHandler = OnPimCostumeChange;
};

} // namespace game
