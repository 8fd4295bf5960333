#pragma once

#include "game/protocol/RewardItem.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

class UIItemShopBuild;
struct RandomShopData;
struct RandomShopTable;

struct UIWindowShopBildData {
    int64_t mBuildingId = 0;
};

/// The toy shop's shelf. It is filled anew each day, or at once for a price that grows.
class UIWindowShopBuild : public UIWindowCache {
    COMPONENT(UIWindowShopBuild, UIWindowCache);

public:
    using Data = UIWindowShopBildData;

    void SetInfo(const IUIInfoData& data) override;

private:
    /// The present shelf. It closes the window if there is none any more.
    const RandomShopData* Stock();
    void Refresh();
    void ShowTimeLeft();
    void Update() override;
    void OnBuyTem(const RandomShopTable& offer);
    void OnSellItemRefreshClick();
    void RenewStock();

    Link<Label> mTitleLabel;
    Link<Label> mRefreshTimeLabel;
    Link<Label> mRefreshPriceLabel;
    Link<Picture> mRefreshPriceSprite;
    Link<Button> mRefreshButton;
    std::vector<Link<UIItemShopBuild>> mItems;
    std::vector<Link<SceneObject>> mItemRefrshFx; ///< Over each offer, when a new shelf was paid for.
    int mColumnMaxCount = 2;

    int64_t mBuildingId = 0;
    int64_t mShownRefreshTime = 0;
    int64_t mShownSecond = -1;
};

} // namespace game
