/*
 * Checks a price against what the player has and takes it from the save; Pay checks nothing
 * itself, so CanPay has to come first.
 */
#include "game/town/model/Payment.h"

#include "game/save/CachingManager.h"
#include "game/shop/GoodsCheck.h"

namespace game {

bool CanPay(const BuildingCost& cost, WhenLacking whenLacking, const std::function<void()>& onMoveShop) {
    const auto isThere = [&](const GoodsAmount& each) {
        return UIUtils::GoodsCheck(each.type, each.amount, whenLacking, onMoveShop);
    };
    // Stops at the first goods that are lacking. An empty price can be paid.
    return cost && std::ranges::all_of(*cost, isThere);
}

void Pay(const BuildingCost& cost, LogSubType why, const LogValues& values) {
    CachingManager& save = *CachingManager::Instance();
    for (const auto [type, amount] : *cost) {
        save.AddItem(type, -amount);
        save.AddCommonItemLogCache(why, static_cast<int>(type), -amount, values.val1, values.val2, values.val3);
    }
}

} // namespace game
