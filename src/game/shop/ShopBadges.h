#pragma once

// Each says that a tab of the shop offers something for free.

#include "game/frame/Badge.h"

namespace game {

using ShopFreeCharactersBadge = Badge<FreeItemCharacterBadge>;
using ShopFreeGoldBadge = Badge<FreeItemGoldBadge>;
using ShopFreePackageBadge = Badge<FreeItemPackageBadge>;
using ShopFreeHeartBadge = Badge<FreeItemHartBadge>;

} // namespace game
