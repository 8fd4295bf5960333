#pragma once

#include "game/shop/UIWindowShopBase.h"
#include "game/tables/rows/ShopRows.h"

namespace engine {
class DragScrollView;
class Toggle;
} // namespace engine

namespace game {

class UICustomBadgeButton;
class UIListView;
class UIScrollItemShopCostumeGacha;

struct UIWindowShopData {
    /// `None` keeps the tab of the last visit.
    ShopTabTalbeType mTab = ShopTabTalbeType::None;
};

/// The shop: four tabs of offers, and the costume draw. `UIUtils::CreateShopUI` opens it.
class UIWindowShop : public UIWindowShopBase {
    COMPONENT(UIWindowShop, UIWindowShopBase);

public:
    using Data = UIWindowShopData;

    void SetInfo(const IUIInfoData& data) override;
    /// A tab that this window doesn't have changes nothing.
    void TabChange(ShopTabTalbeType tab);

    bool HasBanner() const override { return true; }
    void OnCreated() override;

private:
    void OnBuytemByAd(const RowRef<ShopTable>& offer) override;
    void ShopBuySuccessCallBack() override;
    void Refresh() override;

    void OnScrollUpdateItem(ShopTabTalbeType tab, int index, SceneObject& item);
    void RefreshItems();
    void LetItemsAppear() const;
    void AskStoreForPrices();
    void ShowBadges();

    void OnToggleChange(int position);
    void OnMailClick();
    void OnClickKR();
    void OnClickJP();
    void OnClickJP2();

    // In the order of the tabs. The last tab has no list.
    std::vector<Link<Toggle>> mToggles;
    std::vector<Link<SceneObject>> mSellItemGroups;
    std::vector<Link<UIListView>> mListViews;

    Link<UIScrollItemShopCostumeGacha> mCostumeGacha;
    Link<DragScrollView> mDragScrollView;
    Link<SceneObject> mGoldBadge;
    Link<SceneObject> mPackageBadge;
    Link<UICustomBadgeButton> mMailButton;
    // What the law of these countries wants a shop to link to.
    Link<SceneObject> objKR;
    Link<SceneObject> objJP;

    ShopTabTalbeType mTab = ShopTabTalbeType::None;
    Ref<UIListView> mCurrentList;
};

} // namespace game
