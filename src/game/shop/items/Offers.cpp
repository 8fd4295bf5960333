/*
 * Answers questions about a row of the shop from the tables, the save and the clock, and keeps
 * nothing itself. OfferOrSuccessor picks the row to show, ButtonTypeOf sorts it into one of four
 * states, and the functions that count seconds tell how long a pause or a period still lasts. As
 * time and purchases change the answers, callers have to ask again rather than store them.
 */
#include "game/shop/items/Offers.h"

#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/shop/OfferChecks.h"
#include "game/tables/TableStore.h"

namespace game {

std::vector<RewardItem> ContentsOfPackage(int itemId) {
    const RowRef<PackageTable> package = TableStore::GetNullableData<PackageTable>(itemId);
    if (!package) return {};
    std::vector<RewardItem> contents;
    // Stops at the shorter list: three items with two counts give two entries, and the third item
    // is left out.
    for (size_t place = 0; place < std::min(package->content.size(), package->count.size()); ++place)
        contents.push_back({.itemId = package->content[place], .quantity = static_cast<int>(package->count[place])});
    return contents;
}

// A package ignores the row's own count and bonus. A single item adds them: 100 with a bonus of 20
// gives one entry of 120.
std::vector<RewardItem> GoodsOf(const ShopTable& offer) {
    if (offer.package == 1) return ContentsOfPackage(offer.itemId);
    return {{.itemId = offer.itemId, .quantity = TotalOf(offer)}};
}

std::string_view IconOfItem(int itemId) {
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(itemId);
    return item ? std::string_view(item->icon) : "";
}

// Goes a single step: the successor's own limit isn't tested here, so a longer chain advances only
// when the successor is passed in again. A successor without a row leaves the offer in place.
RowRef<ShopTable> OfferOrSuccessor(const RowRef<ShopTable>& offer) {
    if (offer->nextItem == 0 || UIUtils::LimitCountCheck(*offer)) return offer;
    const RowRef<ShopTable> successor = TableStore::GetNullableData<ShopTable>(offer->nextItem);
    return successor ? successor : offer;
}

// The order decides: an offer that has reached its limit is SOLD_OUT even if its pause is still
// running, and an advertisement on pause shows COOLTIME.
ShopButtonType ButtonTypeOf(const ShopTable& offer) {
    if (!UIUtils::LimitCountCheck(offer)) return ShopButtonType::SOLD_OUT;
    if (SecondsOfCooltime(offer) > 0) return ShopButtonType::COOLTIME;
    return MoneyOf(offer) == GoodsType::Advertisement ? ShopButtonType::AD : ShopButtonType::PERCHASE;
}

int64_t SecondsOfCooltime(const ShopTable& offer) {
    const int64_t end = CachingManager::Instance()->GetPurchaseCooltime(offer.index);
    return TimeManager::Instance()->SecondsLeft(end, offer.cooltime);
}

std::optional<int64_t> SecondsUntilRenewal(const ShopTable& offer) {
    if (offer.limitType == LimitDayType::None || offer.limitType == LimitDayType::Once) return std::nullopt;
    const DateTime end = UIUtils::GetDateTimeFromIntDate(CachingManager::GetExpireTime(offer.limitType));
    // The cast cuts off fractions, so the last part of a second already counts as 0, and the
    // result turns negative once the end has passed.
    return std::chrono::duration_cast<std::chrono::seconds>(end - TimeManager::Instance()->GetLocalTime()).count();
}

bool ShopLimitDayCheck(const ShopTable& offer) {
    const std::optional<PurchaseApiData> bought = CachingManager::Instance()->GetCopyLimitInfo(offer.index);
    // No renewal counts as 0 seconds, so an offer limited to once is never reported here, however
    // often it was bought.
    return bought && bought->count >= offer.limitCount && SecondsUntilRenewal(offer).value_or(0) >= 1;
}

bool NeedsServerTime(const ShopTable& offer) {
    // A timed offer has the index of its item.
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(offer.index);
    return item && item->limitType == 1 && item->timeCheck == 1;
}

} // namespace game
