#pragma once

#include "game/shop/UIWindowShopBase.h"

namespace engine {
class Label;
}

namespace game {

/// Offers the welcome basket, and tells for how long. save/BeginnerPackage.h says when it is due.
class UIWindowShopBeginnerPackage : public UIWindowShopBase {
    COMPONENT(UIWindowShopBeginnerPackage, UIWindowShopBase);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void Update() override;

private:
    void ShopBuySuccessCallBack() override { Refresh(); }
    void Refresh() override;

    Link<Label> mRemainTime;
    Link<UIShopItemBase> mItemHelper;

    std::optional<int64_t> mShownSeconds;
};

} // namespace game
