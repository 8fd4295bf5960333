#pragma once

#include <cstdint>

namespace game {

bool OnBuildingMove(const struct BuildingMoveMsg&);
/// Carries a building to another field; what stands there changes places with it.
struct BuildingMoveMsg {
    int64_t buildingId = 0;
    int currentFieldId = 0;
    int moveFieldId = 0;

    static constexpr auto kHandler = OnBuildingMove;
};

} // namespace game
