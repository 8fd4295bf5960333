#pragma once

#include "engine/scene/SceneObject.h"
#include "game/tables/RowRef.h"

#include <functional>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct RandomShopSellItemData;
struct RandomShopTable;

/// One offer on the toy shop's shelf.
class UIItemShopBuild : public Component {
    COMPONENT(UIItemShopBuild, Component);

public:
    using OnClick = std::function<void(const RandomShopTable&)>;

    /// False, and hidden, if the tables don't know it.
    bool SetUI(const RandomShopSellItemData& offer, OnClick onClick);

private:
    void OnClickButton();

    Link<Picture> mIcon;
    Link<Label> mCountLabel;
    Link<SceneObject> mPeriodGroup; ///< For what lasts only a while.
    Link<Label> mPeriodLabel;
    Link<Label> mPriceLabel;
    Link<Picture> mPriceIcon;
    Link<SceneObject> mPriceGroup;
    Link<SceneObject> mSoldOutGroup;

    RowRef<RandomShopTable> mTable;
    OnClick mOnClick;
};

} // namespace game
