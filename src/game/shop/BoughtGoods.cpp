/*
 * Adds bought goods to the save, with gold and diamonds split into a paid and an unpaid part.
 */
#include "game/shop/BoughtGoods.h"

#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

void AddBoughtGoods(int itemId, int64_t count, int moneyType, int64_t price) {
    CachingManager& save = *CachingManager::Instance();
    const GoodsType goods{itemId};
    // The division rounds down in favour of the unpaid part: at 50 percent, 5 diamonds become 2
    // paid and 3 unpaid.
    const int64_t paidPart = save.GetPersent(moneyType, -price) * count / 100;
    if (paidPart > 0 && goods == GoodsType::Gold) {
        save.AddGoldCount(paidPart, Paid::Yes);
        save.AddGoldCount(count - paidPart, Paid::No);
    } else if (paidPart > 0 && goods == GoodsType::Diamond) {
        save.AddDiamondCount(paidPart, Paid::Yes);
        save.AddDiamondCount(count - paidPart, Paid::No);
    } else {
        save.AddItem(itemId, count);
    }
}

} // namespace game
