#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// What it costs to found a guild or to rename it, on the button that does so.
class UIGuildPrice : public Component {
    COMPONENT(UIGuildPrice, Component);

public:
    /// `cost` is an item and its amount.
    void Show(const std::vector<int>& cost);
    /// If not, a dialog says so. Nobody can pay a price that the designers have left out.
    bool CanPay() const;

private:
    Link<Picture> mMoneyIcon;
    Link<Label> mLabelPrice;
    std::vector<int> mCost;
};

} // namespace game
