#pragma once

#include "engine/core/Enum.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

NAMED_ENUM(LimitDayType, None, Once, Day, Week, Month);
NAMED_ENUM(ShopTabTalbeType, None = 0, Diamond = 1, Gold = 2, Heart = 3, Characters = 4, Package = 5, AdRemove = 7,
           GoldTop = 10, StartSkill1 = 101, StartSkill2, StartSkill3, IngameSkill1, IngameSkill2, IngameSkill3,
           Costume = 1000);

/// One offer of the shop.
struct ShopTable {
    int index = 0;
    int16_t tab = 0; ///< A `ShopTabTalbeType`.
    int16_t onSale = 0;
    int sort = 0;
    int name = 0;
    int desc = 0;
    std::string shopIcon;
    int itemId = 0; ///< For a package also the index of its `PackageTable` row.
    int itemCount = 0;
    int bonus = 0;
    int16_t moneyType = 0; ///< A `GoodsType`.
    int price = 0;
    LimitDayType limitType{};
    int16_t limitCount = 0;
    int nextItem = 0;
    std::string productId_i;
    std::string productId_g;
    std::string productId_s;
    int16_t package = 0;
    int16_t promotionType = 0;
    int promotionValue = 0;
    int cooltime = 0;

    DESCRIBED(ShopTable);
};

} // namespace game
