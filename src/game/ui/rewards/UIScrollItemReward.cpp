/*
 * Fills one row of the reward list with an item's picture, name and quantity, and tells where that
 * picture is, so that the reward can fly from there.
 */
#include "game/ui/rewards/UIScrollItemReward.h"

#include "engine/core/Describe.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace game {
namespace {

/// For developers: "This item is not in the item table."
constexpr std::string_view kUnknownItem = "아이템 테이블에 없는 아이템 입니다.";

} // namespace

DESCRIBE(UIScrollItemReward) {
    FIELD(mDesc);
    FIELD(mStandardItem);
}

void UIScrollItemReward::SetInfo(int itemId, int64_t quantity) {
    mStandardItem->SetItem(itemId);
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(itemId);
    // An id without a table row still gets a line, with a fixed notice in place of name and
    // quantity.
    if (item) SetText(mDesc, UIUtils::GetQuantityForX(item->name, quantity));
    else SetText(mDesc, kUnknownItem);
}

Vec2 UIScrollItemReward::IconWorldPosition() const {
    return mStandardItem->Object().WorldPosition();
}

} // namespace game
