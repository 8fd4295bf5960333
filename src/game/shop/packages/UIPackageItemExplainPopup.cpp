/*
 * Lists the contents of a package under the name of its item; the same id finds both, and an id
 * without a package leaves the list empty.
 */
#include "game/shop/packages/UIPackageItemExplainPopup.h"

#include "engine/core/Describe.h"
#include "game/shop/items/Offers.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/UIScrollItemReward.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIPackageItemExplainPopup) {
    FIELD(mTitle);
    FIELD(mRewardScroll);
}

void UIPackageItemExplainPopup::SetPackageIndex(int itemId) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(itemId);
    const std::vector<RewardItem> contents = ContentsOfPackage(itemId);
    mTitle->SetText(item ? TextTables::GetText(item->name) : "");
    // The list may ask for rows after this call has returned, so the callback keeps its own copy
    // of the contents. Init gets the size of that same list, which keeps the index in range.
    mRewardScroll->OnUpdateItem = [contents](int index, SceneObject& row) {
        row.Get<UIScrollItemReward>().SetInfo(contents[index].itemId, contents[index].quantity);
    };
    mRewardScroll->Init(static_cast<int>(contents.size()));
}

} // namespace game
