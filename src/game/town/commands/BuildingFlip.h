#pragma once

#include <cstdint>

namespace game {

bool OnBuildingFlip(const struct BuildingFlipMsg&);
/// Turns a building to its other side.
struct BuildingFlipMsg {
    int64_t buildingId = 0;

    static constexpr auto kHandler = OnBuildingFlip;
};

} // namespace game
