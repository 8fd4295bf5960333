#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

struct ShopTable;
enum class ShopTabTalbeType;

class ShopTables {
public:
    /// What is on sale there, as of the last sorting: sold-out rows last, then by `sort` downwards, then by index.
    const RowList<ShopTable>& GetTabShopTableList(ShopTabTalbeType tab) const;
    int GetShopTableCount(ShopTabTalbeType tab) const;
    /// By its position in that list, from 0.
    RowRef<ShopTable> GetTabShopTable(ShopTabTalbeType tab, int position) const;
    /// What is sold for real money.
    const RowList<ShopTable>& InAppPurchaseList() const { return mInAppPurchaseList; }
    /// The first skill-item tab that sells the item, or `None`.
    ShopTabTalbeType GetSkillItemTab(int id) const;

    /// Whether the player has reached its limit and no row follows it.
    static bool BuyAllShopItem(const ShopTable& offer);

    void ShopTableWrapping();
    void ShopTableSortingAll();
    void ShopTableSorting(ShopTabTalbeType tab);

    /// When the next free offer is ready, by `TimeManager::Now`; 0 for none.
    int64_t mRefresShopBadgeRefreshTime = 0;

private:
    std::map<ShopTabTalbeType, RowList<ShopTable>> mShopOfTapTable;
    RowList<ShopTable> mInAppPurchaseList;
    std::map<int, ShopTabTalbeType> mDicSkillItemShopTab; ///< By item id.
};

} // namespace game
