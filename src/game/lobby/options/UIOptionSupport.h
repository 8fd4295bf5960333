#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Grid;
}

namespace game {

/// The options' second page: support, coupons, the player's diamonds, and the legal pages of the player's country.
class UIOptionSupport : public Component {
    COMPONENT(UIOptionSupport, Component);

public:
    void OnActivated() override;

private:
    void OnServiceCenter();
    void OnCoupon();
    void OnGoodsInformation();
    void OnOfficialTwitter();
    void OnTerms();
    void OnPolicy();
    void OnManagePolicy();
    void OnMoneyLaw();
    void OnSpecificCommerceLaw();
    void OnServiceCurrency();

    Link<SceneObject> mBtnManage;
    std::vector<Link<SceneObject>> mJapaneseNotices; ///< They stand in the place of `mBtnManage`.
    Link<Grid> mGrid;
};

} // namespace game
