#pragma once

#include "game/save/LogTypes.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/lookups/TownTables.h"

namespace game {

struct LogValues {
    int64_t val1 = 0;
    int64_t val2 = 0;
    int64_t val3 = 0;
};

/// False if the price can't be read, or the player can't pay it. The dialog's way to the shop runs `onMoveShop` first.
bool CanPay(const BuildingCost& cost, WhenLacking whenLacking, const std::function<void()>& onMoveShop = {});
/// Takes the goods, and writes a log for each.
void Pay(const BuildingCost& cost, LogSubType why, const LogValues& values);

} // namespace game
