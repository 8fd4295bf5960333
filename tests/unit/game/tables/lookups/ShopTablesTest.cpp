/*
 * Checks how shop rows are put into tabs, when a row counts as sold out, and which rows are listed
 * as store products or skill items. Purchases come from an installed PlayerFacts, so the same rows
 * can be judged before and after buying.
 */
#include "game/tables/PlayerFacts.h"
#include "game/tables/rows/ShopRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using ShopTablesTest = TablesTest;

struct BoughtEachOnce : PlayerFacts {
    int PurchaseCount(int) const override { return 1; }
};

TEST_F(ShopTablesTest, ATabShowsWhatIsOnSaleWithSoldOutRowsLast) {
    AddTable("shop.csv", R"(index,tab,onSale,sort,limitType,limitCount
3,2,1,5,Once,1
9,2,1,1,None,0
7,2,1,5,None,0
2,2,1,5,None,0
1,2,0,9,None,0
)");
    Load();
    constexpr auto kTab = ShopTabTalbeType::Gold;
    // A higher sort comes first and equal sorts go by index. Row 1 has the highest sort but is not
    // on sale, so it is left out.
    EXPECT_EQ(IndexesOf(Tables().GetTabShopTableList(kTab)), (std::vector{2, 3, 7, 9}));
    PlayerFacts::Install(std::make_unique<BoughtEachOnce>());
    // Sorting with the new facts puts row 3, bought once with a limit of one, behind even row 9
    // with its lower sort.
    Tables().ShopTableSorting(kTab);
    EXPECT_EQ(IndexesOf(Tables().GetTabShopTableList(kTab)), (std::vector{2, 7, 9, 3}));
    for (const auto [position, index] : {std::pair{-1, -1}, {3, 3}, {4, -1}}) {
        EXPECT_EQ(IndexOf(Tables().GetTabShopTable(kTab, position)), index);
    }
}

TEST_F(ShopTablesTest, ARowIsSoldOutAtItsLimitUnlessAnotherFollows) {
    AddTable("shop.csv", "index\n5\n");
    Load();
    EXPECT_FALSE(Tables().BuyAllShopItem({.limitType = LimitDayType::Day, .limitCount = 0}));
    PlayerFacts::Install(std::make_unique<BoughtEachOnce>());
    EXPECT_TRUE(Tables().BuyAllShopItem({.limitType = LimitDayType::Day, .limitCount = 1}));
    // No row 6 exists to follow, so this one is sold out; row 5 below does exist and keeps its
    // forerunner from counting as sold out.
    EXPECT_TRUE(Tables().BuyAllShopItem({.limitType = LimitDayType::Day, .limitCount = 1, .nextItem = 6}));
    EXPECT_FALSE(Tables().BuyAllShopItem({.limitType = LimitDayType::Day, .limitCount = 1, .nextItem = 5}));
    EXPECT_FALSE(Tables().BuyAllShopItem({.limitType = LimitDayType::Day, .limitCount = 2}));
    EXPECT_FALSE(Tables().BuyAllShopItem({.limitType = LimitDayType::None, .limitCount = 1}));
}

TEST_F(ShopTablesTest, StoreProductsAndSkillTabsAreIndexed) {
    AddTable("shop.csv", R"(index,tab,onSale,itemId,moneyType,productId_i,productId_g
1,1,1,201,9,a,b
2,1,1,6,9,a,0
3,1,1,6,9,,b
4,104,1,201,6,a,b
5,102,1,201,6,0,0
)");
    Load();
    // Row 1 alone passes: row 2 has 0 for a product id, row 3 has none, and row 4 has another
    // money type.
    EXPECT_EQ(IndexesOf(Tables().InAppPurchaseList()), std::vector{1});
    EXPECT_EQ(Tables().GetShopTableCount(ShopTabTalbeType::Diamond), 3);
    EXPECT_EQ(Tables().GetSkillItemTab(201), ShopTabTalbeType::IngameSkill1);
    EXPECT_EQ(Tables().GetSkillItemTab(6), ShopTabTalbeType::None);
}

} // namespace
} // namespace game
