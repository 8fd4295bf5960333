#pragma once

#include "game/protocol/RewardItem.h"

#include <functional>
#include <vector>

namespace game {

class BuildingWrappingData;

bool OnBuildingSell(const struct BuildingSellMsg&);
/// Gives a building back for a part of its price.
struct BuildingSellMsg {
    int64_t buildingId = 0;
    /// The field that it leaves behind, and what was paid for it. Null: refused.
    std::function<void(BuildingWrappingData* openField, const std::vector<RewardItem>& returned)> callback;

    static constexpr auto kHandler = OnBuildingSell;
};

} // namespace game
