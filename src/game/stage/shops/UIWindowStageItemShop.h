#pragma once

#include "game/stage/shops/HelperShop.h"

namespace game {

/// Sells a helper inside a stage, which stands still meanwhile.
class UIWindowStageItemShop : public HelperShop {
    COMPONENT(UIWindowStageItemShop, HelperShop);

public:
    void SetInfo(const IUIInfoData& data) override;
    void OnDeactivated() override;

private:
    void Refresh() override;
    bool TrustsItsClock() const override;
    void OnRewardTaken() override { Close(); }
    void OnGoodsChange();

    Link<Label> mDia;
    std::vector<Link<UIShopItemBase>> mItems;

    bool mHoldsStage = false;
};

} // namespace game
