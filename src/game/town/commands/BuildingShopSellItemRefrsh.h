#pragma once

#include <cstdint>

namespace game {

bool OnBuildingShopSellItemRefrsh(const struct BuildingShopSellItemRefrshMsg&);
/// Pays for a new shelf before its time.
struct BuildingShopSellItemRefrshMsg {
    int goodsType = 0;
    int64_t buildingId = 0;
    int64_t goodsCount = 0;

    static constexpr auto kHandler = OnBuildingShopSellItemRefrsh;
};

} // namespace game
