/*
 * Fills an item slot from a table index: the slot shows its linked item and hands the index on,
 * and the item puts the icon of that row on its picture.
 */
#include "game/ui/widgets/UIStandardItem.h"

#include "engine/core/Describe.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIStandardItemBase) {
    FIELD(mIcon);
}

void UIStandardItemBase::SetItemInfo(int index) {
    SetSprite(mIcon, TableStore::GetData<ItemTable>(index)->icon);
}

DESCRIBE(UIStandardItem) {
    FIELD(mItemItem);
    OPERATION(SetItem);
}

void UIStandardItem::SetItem(int index) {
    if (!mItemItem) return;
    mItemItem->Object().SetActive(true);
    // A virtual call, so a derived item can show more than the icon.
    mItemItem->SetItemInfo(index);
}

} // namespace game
