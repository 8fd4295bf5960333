#pragma once

#include "engine/scene/Component.h"
#include "game/shop/items/Offers.h"

#include <functional>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class UIShopPriceButton;

/// One offer, in any window that sells: a shelf of the shop, a package, a helper's card. Only the price button is a
/// must; its template chooses among the other parts.
class UIShopItemBase : public Component {
    COMPONENT(UIShopItemBase, Component);

public:
    using ClickCallback = std::function<void(const RowRef<ShopTable>&)>;

    /// `onClick` hears the offer that is shown, which may be the successor of this one. `onRenewed` runs when the
    /// player finds that the period of a sold-out offer has ended.
    void SetInfo(const RowRef<ShopTable>& offer, ClickCallback onClick, std::function<void()> onRenewed = {});

protected:
    void Update() override;

private:
    void Show(const RowRef<ShopTable>& offer);
    void ShowGoods(const ShopTable& offer);
    void ShowPackageContents(const ShopTable& offer);
    void ShowLimit(const ShopTable& offer);
    void ShowPromotion(const ShopTable& offer);
    void OpenSoldOutDialog() const;

    void OnPriceButtonClick();
    void OnDeatilClick();

    Link<UIShopPriceButton> mPriceButton;
    Link<Label> mLimitTime;
    std::vector<Link<SceneObject>> mPromitionGroups; ///< The first is for `promotionType` 1.
    std::vector<Link<Label>> mCountPerLabels;

    Link<Picture> mBuySprite;
    Link<Label> mName;
    Link<Label> mDecription;
    Link<Label> mCount;
    Link<Label> mBonus;
    Link<SceneObject> mHeartFx;
    Link<SceneObject> mDiaFx;
    Link<SceneObject> mGoldFx;
    Link<SceneObject> mCashBackground;

    Link<Picture> mItemExplain;                   ///< The package's own picture.
    std::vector<Link<SceneObject>> mPackageSlots; ///< Each uses common/slot.

    RowRef<ShopTable> mTable;
    ShopButtonType mPriceButtonType = ShopButtonType::PERCHASE;
    ClickCallback mPerchaseCallBack;
    std::function<void()> mTabItemRefrshCallBack;
};

} // namespace game
