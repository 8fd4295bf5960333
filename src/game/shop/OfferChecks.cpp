/*
 * Decides whether shop offers can be taken now, from the purchases noted in the save.
 * `LimitCountCheck` and `CooltimeCheck` judge a single offer and end in `Refuse`, while
 * `FreeItemCheck` searches a tab for offers with a price of 0. Its calls share
 * `mRefreshShopBadgeRefreshTime`, where the earliest end of a pause is kept.
 */
#include "game/shop/OfferChecks.h"

#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/shop/items/Offers.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game::UIUtils {
namespace {

PurchaseApiData PurchasesOf(const ShopTable& offer) {
    return CachingManager::Instance()->GetCopyLimitInfo(offer.index).value_or(PurchaseApiData());
}

bool Refuse(std::optional<TextId> toast) {
    if (toast) UIWindowToast::Open(*toast);
    return false;
}

} // namespace

bool LimitCountCheck(const ShopTable& offer, std::optional<TextId> toast) {
    if (offer.limitType == LimitDayType::None || PurchasesOf(offer).count < offer.limitCount) return true;
    return Refuse(toast);
}

bool CooltimeCheck(const ShopTable& offer, std::optional<TextId> toast) {
    if (offer.cooltime < 1 || SecondsOfCooltime(offer) == 0) return true;
    return Refuse(toast);
}

bool FreeItemCheck(ShopTabTalbeType tab) {
    GameTableManager& tables = *GameTableManager::Instance();
    for (const RowRef<ShopTable>& offer : tables.GetTabShopTableList(tab)) {
        if (offer->price != 0) continue;
        const std::optional<PurchaseApiData> taken = CachingManager::Instance()->GetCopyLimitInfo(offer->index);
        // Without a record nothing has been taken yet, so neither limit nor pause applies.
        if (!taken) return true;

        const bool isForAd = offer->moneyType == static_cast<int>(GoodsType::Advertisement);
        // An offer that is pausing doesn't end the search, as a later one on the tab may be free.
        if (isForAd && SecondsOfCooltime(*offer) > 0) {
            int64_t& nextLook = tables.mRefresShopBadgeRefreshTime;
            // 0 means that no time is noted yet. Otherwise the earlier one wins: with 500 noted,
            // 300 replaces it and 700 doesn't.
            if (nextLook == 0 || nextLook > taken->available) nextLook = taken->available;
        } else if (taken->count < offer->limitCount) {
            return true;
        }
    }
    return false;
}

bool TopWidgetFreeGoldCheck() {
    using enum ShopTabTalbeType;
    // Stops at the first tab with something free, so pauses on the tabs after it aren't noted in
    // that call.
    return FreeItemCheck(Package) || FreeItemCheck(Gold) || FreeItemCheck(GoldTop);
}

} // namespace game::UIUtils
