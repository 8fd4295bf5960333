#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// What something costs, on the button that does it.
class PriceTag : public Component {
    COMPONENT(PriceTag, Component);

public:
    /// `cost` is an item and its amount, as the settings have it.
    void Show(const std::vector<int>& cost);
    /// If not, a dialog says so. Nobody can pay a price that the designers have left out.
    bool CanPay() const;
    int Amount() const { return mCost.empty() ? 0 : mCost[1]; }

private:
    Link<Picture> mIcon;
    Link<Label> mAmount;
    std::vector<int> mCost;
};

} // namespace game
