#pragma once

#include "game/shop/gacha/CostumeDraw.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

class UIListView;

/// Lists what a draw can give, and how likely each prize is.
class UIGachaProbabilityPopup : public UIBasePopup {
    COMPONENT(UIGachaProbabilityPopup, UIBasePopup);

public:
    /// Whether "x3" follows a prize's name.
    enum class Counts { Hidden, Shown };

    /// Right after the opening.
    void SetGachaList(std::vector<WrappingProbabilityData> lines, Counts counts);

private:
    Link<UIListView> mList;
};

} // namespace game
