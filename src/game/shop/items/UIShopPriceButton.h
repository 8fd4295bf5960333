#pragma once

#include "engine/scene/Component.h"
#include "game/shop/items/Offers.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// The four faces of an offer's button: its price, an advertisement, a countdown, sold out.
class UIShopPriceButton : public Component {
    COMPONENT(UIShopPriceButton, Component);

public:
    void Show(const ShopTable& offer, ShopButtonType type);
    void SetCooltimeTimer(int64_t seconds);

private:
    void ShowPrice(const ShopTable& offer);

    std::vector<Link<SceneObject>> mFaces; ///< By `ShopButtonType`.
    Link<SceneObject> mPriceGroup;
    Link<SceneObject> mNotConnectPriceGroup;
    Link<Picture> mPerchaseIcon;
    Link<Label> mPerchaseLable;
    Link<SceneObject> mFreeLabelObject;
    Link<SceneObject> mFreeBadge;
    Link<Label> mCooltimeLabel;

    std::optional<int64_t> mShownSeconds;
};

} // namespace game
