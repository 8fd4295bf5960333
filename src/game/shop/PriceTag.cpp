/*
 * Shows a cost as an item's icon and its amount, and keeps the pair so that it can be checked
 * against what the player owns.
 */
#include "game/shop/PriceTag.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(PriceTag) {
    FIELD(mIcon);
    FIELD(mAmount);
}

void PriceTag::Show(const std::vector<int>& cost) {
    // {5, 100} is kept; {5} or {0, 100} becomes empty, so nothing can be paid.
    mCost = cost.size() == 2 && cost[0] > 0 ? cost : std::vector<int>();
    if (mCost.empty()) return;
    mIcon->SetSprite(TableStore::GetData<ItemTable>(mCost[0])->icon);
    mAmount->SetText(UIUtils::GetCountComma(mCost[1]));
}

bool PriceTag::CanPay() const {
    return !mCost.empty() && UIUtils::GoodsCheck(GoodsType{mCost[0]}, mCost[1], WhenLacking::ShowDialog);
}

} // namespace game
