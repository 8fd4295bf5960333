#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

/// Tells how many of the player's diamonds were earned, and how many bought.
class UIAssetInfoPopup : public UIBasePopup {
    COMPONENT(UIAssetInfoPopup, UIBasePopup);

public:
    /// `diamond` includes the paid ones.
    void SetAssetInfo(int64_t diamond, int64_t paidDiamond);

private:
    Link<Label> mFreeDiamondCount;
    Link<Label> mPaidDiamondCount;
};

} // namespace game
