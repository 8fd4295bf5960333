#pragma once

#include <functional>

namespace game {

class BuildingWrappingData;

bool OnBuildingLevelUp(const struct BuildingLevelUpMsg&);
/// Pays for the next level.
struct BuildingLevelUpMsg {
    int64_t buildingId = 0;
    std::function<void(BuildingWrappingData*)> callback; ///< Only after the change.

    static constexpr auto kHandler = OnBuildingLevelUp;
};

} // namespace game
