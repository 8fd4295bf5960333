#pragma once

#include <functional>

namespace game {

class BuildingWrappingData;
enum class BuildingSize;

bool OnBuildingConstruct(const struct BuildingConstructMsg&);
/// Pays for a building on an open field.
struct BuildingConstructMsg {
    int fieldId = 0;
    BuildingSize buildingSize{};
    int buildingIndex = 0;
    bool isFlip = false;
    std::function<void(BuildingWrappingData* built)> callback; ///< Null: refused.

    static constexpr auto kHandler = OnBuildingConstruct;
};

} // namespace game
