/*
 * Recomputes the free gold badge, on request or once a stored moment has passed.
 */
#include "game/shop/ShopBadges.h"

#include "game/frame/TimeManager.h"
#include "game/shop/OfferChecks.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ShopRows.h"

namespace game {

void ShopAllBadgeRefrsh() {
    // Zero switches the timed check off until a new time is stored.
    GameTableManager::Instance()->mRefresShopBadgeRefreshTime = 0;
    ShopFreeGoldBadge::Set(UIUtils::TopWidgetFreeGoldCheck());
}

void CheckUpdateShopBadge() {
    const int64_t nextLook = GameTableManager::Instance()->mRefresShopBadgeRefreshTime;
    if (nextLook != 0 && nextLook < TimeManager::Now()) ShopAllBadgeRefrsh();
}

} // namespace game
