/*
 * Counts purchases for money against the limits of the shop's rows. LimitOf is the one place that
 * counts; IsSoldOut compares its result, and AddCashLimits writes it into a save.
 */
#include "server/Purchases.h"

#include "game/frame/TimeManager.h"

namespace server {
namespace {

/// The int date on which the period that holds this moment is over, as the save keeps it; 0 for one that never ends.
int PeriodEnd(LimitDayType type, int64_t localTime) {
    // The time must already include the buyer's timeGap.
    const DateTime moment{std::chrono::seconds(localTime)};
    switch (type) {
    case LimitDayType::Day: return TimeManager::GetNextDayIntTime(moment);
    case LimitDayType::Week: return TimeManager::GetNextWeekIntTime(moment);
    case LimitDayType::Month: return TimeManager::GetNextMonthIntTime(moment);
    default: return 0;
    }
}

bool IsLimited(const ShopTable& product) {
    // A product that fails one of these is never sold out.
    return product.onSale == 1 && product.limitType != LimitDayType::None && product.limitCount > 0;
}

bool IsForCash(const ShopTable& product) {
    return GoodsType{product.moneyType} == GoodsType::Cash;
}

} // namespace

const ShopTable* CashProduct(const Catalogue& catalogue, int productId) {
    const ShopTable* product = FindRow(catalogue.shop, productId);
    return product && IsForCash(*product) ? product : nullptr;
}

PurchaseApiData LimitOf(Call& call, const Account& buyer, const ShopTable& product) {
    PurchaseApiData limit{
        .productId = product.index, .date = PeriodEnd(product.limitType, call.now + buyer.timeGap), .isCash = true};
    for (const auto [productId, time] : call.store.PurchasesOf(buyer.userKey)) {
        // Two moments share a period if it ends on the same date: for a monthly limit the 3rd and
        // the 20th of a month do, the last day of the month before doesn't. Without a period both
        // dates are 0, so every purchase of the product counts.
        if (productId != product.index || PeriodEnd(product.limitType, time + buyer.timeGap) != limit.date) continue;
        ++limit.count;
        // The last purchase counted decides when the next one is possible.
        limit.available = time + product.cooltime;
    }
    return limit;
}

bool IsSoldOut(Call& call, const Account& buyer, const ShopTable& product) {
    return IsLimited(product) && LimitOf(call, buyer, product).count >= product.limitCount;
}

void AddCashLimits(Call& call, AllTabs& tabs) {
    std::vector<PurchaseApiData>& limits = tabs.shop.purchases;
    for (const ShopTable& product : call.catalogue.shop) {
        if (!IsForCash(product) || !IsLimited(product)) continue;
        // The save's own entry goes even if nothing was bought in this period, so an outdated
        // count can't stay behind.
        std::erase_if(limits, [&](const PurchaseApiData& told) { return told.productId == product.index; });
        if (const PurchaseApiData limit = LimitOf(call, call.account, product); limit.count > 0)
            limits.push_back(limit);
    }
}

} // namespace server
