/*
 * Lists the offers of a helper's tab in a list view, whose rows are filled through a callback.
 */
#include "game/stage/shops/UIWindowStageReadyShop.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIWindowStageReadyShop) {
    FIELD(mListViewItem);
}

void UIWindowStageReadyShop::Refresh() {
    // The callback keeps its own copy of the offers, so rows filled later don't depend on the
    // shop's list.
    mListViewItem->OnUpdateItem = [this, offers = Offers()](int index, SceneObject& row) {
        ShowOffer(row.Get<UIShopItemBase>(), offers[index]);
    };
    mListViewItem->Init(static_cast<int>(Offers().size()));
}

} // namespace game
