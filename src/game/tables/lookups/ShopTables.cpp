/*
 * Sorts the offers on sale into tabs and keeps each tab in display order. The wrapping rebuilds
 * the tab lists, the store purchases and the map from skill items to tabs in one pass, then sorts.
 * Whether an offer is sold out depends on the player's purchases, which change while the tables
 * stay the same, so the sorting can be run again on its own, for one tab or for all.
 */
#include "game/tables/lookups/ShopTables.h"

#include "game/frame/Collections.h"
#include "game/tables/PlayerFacts.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"

namespace game {
namespace {

bool IsSoldInStores(const ShopTable& offer) {
    // An id of "0" counts as no product, just like an empty one. The offer needs a product under
    // both ids.
    const auto isProduct = [](const std::string& id) { return !id.empty() && id != "0"; };
    return static_cast<GoodsType>(offer.moneyType) == GoodsType::Cash && isProduct(offer.productId_i) &&
           isProduct(offer.productId_g);
}

bool IsSkillItemTab(ShopTabTalbeType tab) {
    // This relies on the order of the enum: a value added between these two counts as a skill-item
    // tab too.
    return tab >= ShopTabTalbeType::StartSkill1 && tab <= ShopTabTalbeType::IngameSkill3;
}

void SortOffers(RowList<ShopTable>& offers) {
    std::ranges::stable_sort(offers, [](const auto& a, const auto& b) {
        return a->sort != b->sort ? a->sort > b->sort : a->index < b->index;
    });
    // Runs second and must be stable, so that the open and the sold-out offers each keep the order
    // just made.
    std::ranges::stable_partition(offers, [](const auto& offer) { return !ShopTables::BuyAllShopItem(*offer); });
}

} // namespace

void ShopTables::ShopTableWrapping() {
    mShopOfTapTable.clear();
    mInAppPurchaseList.clear();
    mDicSkillItemShopTab.clear();
    for (const RowRef<ShopTable>& offer : TableStore::Rows<ShopTable>()) {
        if (offer->onSale <= 0) continue;
        const auto tab = static_cast<ShopTabTalbeType>(offer->tab);
        mShopOfTapTable[tab].push_back(offer);
        if (IsSoldInStores(*offer)) mInAppPurchaseList.push_back(offer);
        if (IsSkillItemTab(tab)) mDicSkillItemShopTab.emplace(offer->itemId, tab);
    }
    ShopTableSortingAll();
}

void ShopTables::ShopTableSortingAll() {
    for (auto& [tab, offers] : mShopOfTapTable) SortOffers(offers);
}

void ShopTables::ShopTableSorting(ShopTabTalbeType tab) {
    if (RowList<ShopTable>* offers = FindIn(mShopOfTapTable, tab)) SortOffers(*offers);
}

const RowList<ShopTable>& ShopTables::GetTabShopTableList(ShopTabTalbeType tab) const {
    // Static, so that the reference returned for a tab without offers stays valid after the call.
    static const RowList<ShopTable> nothing;
    const RowList<ShopTable>* offers = FindIn(mShopOfTapTable, tab);
    return offers ? *offers : nothing;
}

int ShopTables::GetShopTableCount(ShopTabTalbeType tab) const {
    return static_cast<int>(GetTabShopTableList(tab).size());
}

RowRef<ShopTable> ShopTables::GetTabShopTable(ShopTabTalbeType tab, int position) const {
    const RowList<ShopTable>& offers = GetTabShopTableList(tab);
    return IsInOfRange(offers, position) ? offers[position] : nullptr;
}

ShopTabTalbeType ShopTables::GetSkillItemTab(int id) const {
    const ShopTabTalbeType* tab = FindIn(mDicSkillItemShopTab, id);
    return tab ? *tab : ShopTabTalbeType::None;
}

bool ShopTables::BuyAllShopItem(const ShopTable& offer) {
    if (offer.limitType == LimitDayType::None) return false;
    const int bought = PlayerFacts::Current().PurchaseCount(offer.index);
    // The test for 0 matters when `limitCount` is 0: an offer that was never bought still isn't
    // sold out. With a limit of 3, two purchases leave it open and three go on to the next test.
    if (bought == 0 || bought < offer.limitCount) return false;
    // At its limit an offer still isn't sold out while `nextItem` names a row that is in the
    // table.
    return offer.nextItem < 1 || !TableStore::ContainsKey<ShopTable>(offer.nextItem);
}

} // namespace game
