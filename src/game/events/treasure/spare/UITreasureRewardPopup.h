#pragma once

#include "game/ui/rewards/UIEventRewardPopup.h"

namespace game {

/// A prize of the treasure isle, which stays until it is tapped.
class UITreasureRewardPopup : public UIEventRewardPopup {
    COMPONENT(UITreasureRewardPopup, UIEventRewardPopup);

public:
    void SetItemInfo(int itemIndex, int itemCount) {
        UIEventRewardPopup::SetItemInfo(itemIndex, itemCount, kUntilTapped, "");
    }
};

} // namespace game
