/*
 * Fills one line of the shop list from its number alone. Package rows take the first lines, and
 * what exceeds their count becomes a gold line, so a line shows one group or the other, or neither
 * past the end. The same two callbacks go to each item shown.
 */
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/tables/GameTableManager.h"

namespace game {

/// One line of a list that shows the packages, one to a line, and then the gold, two to a line.
class UIScrollItemShopGroup : public Component {
    COMPONENT(UIScrollItemShopGroup, Component);

public:
    void SetItemInfo(int line, const UIShopItemBase::ClickCallback& onClick, const std::function<void()>& onRenewed) {
        const GameTableManager& tables = *GameTableManager::Instance();
        const RowRef<ShopTable> package = tables.GetTabShopTable(ShopTabTalbeType::Package, line);
        const int goldLine = line - tables.GetShopTableCount(ShopTabTalbeType::Package);
        const bool isGold = goldLine >= 0 && goldLine < (tables.GetShopTableCount(ShopTabTalbeType::Gold) + 1) / 2;
        mPackageItemGroup->SetActive(static_cast<bool>(package));
        mGoldItemGroup->SetActive(isGold);
        if (package) mPackageItem->SetInfo(package, onClick, onRenewed);

        const auto views = static_cast<int>(mGoldShopItemList.size());
        for (int view = 0; isGold && view < views; ++view) {
            const RowRef<ShopTable> gold = tables.GetTabShopTable(ShopTabTalbeType::Gold, goldLine * views + view);
            if (gold) mGoldShopItemList[view]->SetInfo(gold, onClick, onRenewed);
        }
    }

private:
    Link<SceneObject> mPackageItemGroup;
    Link<SceneObject> mGoldItemGroup;
    Link<UIShopItemBase> mPackageItem;
    std::vector<Link<UIShopItemBase>> mGoldShopItemList;
};

DESCRIBE(UIScrollItemShopGroup) {
    FIELD(mPackageItemGroup);
    FIELD(mGoldItemGroup);
    FIELD(mPackageItem);
    FIELD(mGoldShopItemList);
}

} // namespace game
