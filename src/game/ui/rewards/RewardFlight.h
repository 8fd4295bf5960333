#pragma once

#include "engine/core/Math.h"
#include "game/frame/UIEventCatalogue.h"

namespace game {

struct RewardFlight {
    int itemId = 0;
    int quantity = 0;
    Vec2 worldPosition; ///< Where it sets off.
};

/// A window hands goods over that are in the save already. If the top bar shows a purse for them, they fly into it,
/// and it counts up when they arrive.
struct EventRewardFlies : UIAmbitEventBase<RewardFlight> {};

} // namespace game
