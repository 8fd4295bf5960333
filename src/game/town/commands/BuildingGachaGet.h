#pragma once

#include "game/protocol/RewardItem.h"

#include <functional>
#include <vector>

namespace game {

bool OnBuildingGachaGet(const struct BuildingGachaGetMsg&);
/// Takes what the balloons or the well have brought.
struct BuildingGachaGetMsg {
    int64_t buildingId = 0;
    std::function<void(const std::vector<RewardItem>&)> callback; ///< Only if there was something.

    static constexpr auto kHandler = OnBuildingGachaGet;
};

} // namespace game
