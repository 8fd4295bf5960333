#pragma once

#include "game/protocol/RewardItem.h"

#include <functional>
#include <vector>

namespace game {

bool OnBuildingShopBuy(const struct BuildingShopBuyMsg&);
/// Buys from the toy shop's shelf.
struct BuildingShopBuyMsg {
    int64_t buildingId = 0;
    int productId = 0;                                            ///< A row of `RandomShopTable`.
    std::function<void(const std::vector<RewardItem>&)> callback; ///< Only if it was bought.

    static constexpr auto kHandler = OnBuildingShopBuy;
};

} // namespace game
