#pragma once

#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
}

namespace game {

class UIStandardItem;

/// Shows what a stage chest held.
class UIBoxRewardPopup : public UIWindowCache {
    COMPONENT(UIBoxRewardPopup, UIWindowCache);

public:
    /// The goods are in the save already. The top bar hears of them a second later, when the player has seen them.
    static void Open(int itemIndex, int itemCount);

private:
    void SetItemInfo(int itemIndex, int itemCount);

    Link<UIStandardItem> mStandardItem;
    Link<Label> mItemCount;
    std::optional<WaitingReward> mWaiting;
};

} // namespace game
