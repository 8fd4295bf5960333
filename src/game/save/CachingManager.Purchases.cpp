/*
 * Counts the purchases of limited products within their day, week or month, and keeps the time
 * from which each can be bought again. LimitCountAdd records a purchase, and
 * PurchaseLimitInfoExpireRefrsh begins a new period, putting the old one into formerPeriods. The
 * getters only read what is stored, so the refresh has to run before them if the counts are to fit
 * the present period.
 */
#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ShopRows.h"

namespace game {
namespace {

// An unknown product and one that isn't on sale both give null. Purchases of such a product aren't
// counted, and its existing entry is left as it is by the refresh.
RowRef<ShopTable> RowOnSale(int index) {
    const auto row = TableStore::GetNullableData<ShopTable>(index);
    return row && row->onSale == 1 ? row : nullptr;
}

// Once and None fall to the default, so a product that can be bought only once doesn't get its
// count back when a date passes.
bool IsPeriodOver(LimitDayType type, int date) {
    switch (type) {
    case LimitDayType::Day: return TimeManager::Instance()->IsDateOver(date);
    case LimitDayType::Week: return TimeManager::Instance()->IsWeekOver(date);
    case LimitDayType::Month: return TimeManager::Instance()->IsMonthOver(date);
    default: return false;
    }
}

} // namespace

// Gives 0 for Once, and -1 for a type that has no period at all.
int CachingManager::GetExpireTime(LimitDayType type) {
    switch (type) {
    case LimitDayType::Once: return 0;
    case LimitDayType::Day: return TimeManager::Instance()->DayExpire();
    case LimitDayType::Week: return TimeManager::Instance()->WeekExpire();
    case LimitDayType::Month: return TimeManager::Instance()->MonthExpire();
    default: return -1;
    }
}

void CachingManager::LimitCountAdd(int index, int64_t buyTime, Paid isCash) {
    const auto row = RowOnSale(index);
    if (!row || row->limitType == LimitDayType::None) return;
    auto& purchases = mGameCache->inventoryCache.purchases;
    // The date is set only for a new entry, so that later purchases count towards the period
    // already begun.
    if (!purchases.contains(index)) purchases[index] = {.productId = index, .date = GetExpireTime(row->limitType)};

    PurchaseApiData& purchase = purchases[index];
    ++purchase.count;
    // Counted from the time the caller passes, not from the present: a buyTime of 1000 and a
    // cooltime of 300 give 1300.
    purchase.available = buyTime + row->cooltime;
    purchase.isCash = isCash == Paid::Yes;
    // A one-time product begins with the date 0 and gets the end of the current day with its
    // purchase. IsPeriodOver doesn't close it by that date.
    if (row->limitType == LimitDayType::Once) purchase.date = GetExpireTime(LimitDayType::Day);
    DirtyCaching();
}

void CachingManager::PurchaseLimitInfoExpireRefrsh() {
    bool isAnyBack = false;
    auto& formers = mGameCache->formerPeriods.purchases;
    for (auto& [index, purchase] : mGameCache->inventoryCache.purchases) {
        const auto row = RowOnSale(index);
        if (!row) continue;
        const int date = GetExpireTime(row->limitType);
        const auto isOver = [&row](int end) { return IsPeriodOver(row->limitType, end); };
        const PurchaseApiData* former = formers.Find(index);
        // The former period can be taken up again even though the stored one isn't over, so this
        // is checked apart from isOver.
        const bool goesOn = former && GoesOn(former->date, purchase.date, date, isOver);
        if (!goesOn && !isOver(purchase.date)) continue;

        // Starting from a copy keeps the cooldown and isCash; only the date and the count are new.
        PurchaseApiData begun = purchase;
        begun.date = date;
        begun.count = goesOn ? former->count : 0;
        // Only a count that falls can make a sold-out product available again, so the shop isn't
        // sorted for the rest.
        isAnyBack |= begun.count < purchase.count;
        // Has to come after the count was read: former points to the very entry that is
        // overwritten here.
        formers[index] = std::exchange(purchase, begun);
    }
    // The shop lists what is sold out last.
    if (isAnyBack) GameTableManager::Instance()->ShopTableSortingAll();
}

std::optional<PurchaseApiData> CachingManager::GetCopyLimitInfo(int index) const {
    const PurchaseApiData* purchase = mGameCache->inventoryCache.purchases.Find(index);
    return purchase ? std::optional(*purchase) : std::nullopt;
}

// A product that was never bought has no entry and gives the count of a default PurchaseApiData.
int CachingManager::GetLimitUseCount(int index) const {
    return GetCopyLimitInfo(index).value_or(PurchaseApiData()).count;
}

// This is the moment from which the product can be bought again, not the length of the wait.
int64_t CachingManager::GetPurchaseCooltime(int index) const {
    return GetCopyLimitInfo(index).value_or(PurchaseApiData()).available;
}

} // namespace game
