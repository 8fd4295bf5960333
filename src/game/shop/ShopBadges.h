#pragma once

// Each says that a tab of the shop offers something for free.

#include "game/frame/Badge.h"

namespace game {

using ShopFreeCharactersBadge = Badge<FreeItemCharacterBadge>;
using ShopFreeGoldBadge = Badge<FreeItemGoldBadge>;
using ShopFreePackageBadge = Badge<FreeItemPackageBadge>;

/// Sets the badge of gold by what can be taken now.
void ShopAllBadgeRefrsh();
/// For each tick: does that again once the pause of a free offer is over.
void CheckUpdateShopBadge();

} // namespace game
