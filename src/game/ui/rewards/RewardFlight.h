#pragma once

#include "engine/core/Math.h"
#include "game/frame/UIEventCatalogue.h"

namespace game {

/// Goods that are in the save already, but that a window still shows. The top bar leaves them out until they fly into
/// their purse, or until this is gone.
class WaitingReward {
public:
    WaitingReward(int itemId, int64_t quantity);
    WaitingReward(const WaitingReward&) = delete;
    ~WaitingReward();

    /// Of this item, in all windows.
    static int64_t CountOf(int itemId);

    void FlyFrom(Vec2 worldPosition);

private:
    int mItemId;
    int64_t mQuantity; ///< 0 once they have set off, and for those that come by mail.
};

struct RewardFlight {
    int itemId = 0;
    int64_t quantity = 0;
    Vec2 worldPosition; ///< Where it sets off.
};

/// From `WaitingReward` to the top bar, whose purse counts up when the goods arrive.
struct EventRewardFlies : UIAmbitEventBase<RewardFlight> {};

} // namespace game
