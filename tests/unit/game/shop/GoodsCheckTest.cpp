/*
 * Puts the checks that come before a purchase to the test: whether the goods suffice, whether more
 * hearts fit, and whether a free offer is past its pause and below its limit. Each test sets the
 * save to the edge of a rule and looks at the answer and at the dialog that gives the reason.
 */
#include "game/shop/GoodsCheck.h"

#include "game/shop/OfferChecks.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/SaveTest.h"

namespace game {
namespace {

using namespace UIUtils;

class GoodsCheckTest : public SaveTest {};

TEST_F(GoodsCheckTest, OnlyAConfirmedLackLeadsToTheShop) {
    const int64_t gold = Save().GetGoldCount();
    EXPECT_TRUE(GoodsCheck(GoodsType::Gold, gold, WhenLacking::ShowDialog));
    EXPECT_TRUE(GoodsCheck(GoodsType::Cash, 1'000'000, WhenLacking::ShowDialog));
    EXPECT_FALSE(GoodsCheck(GoodsType::Gold, gold + 1, WhenLacking::StaySilent));
    EXPECT_TRUE(Windows().ShownWindows().empty());

    // Both buttons close the same dialog, but only "confirm" runs the callback that notes
    // "to-shop".
    for (const auto& [button, diary] : {std::pair{"close", ""}, {"confirm", "to-shop"}}) {
        EXPECT_FALSE(GoodsCheck(GoodsType::Gold, gold + 1, WhenLacking::ShowDialog, Note("to-shop")));
        Settle();
        ASSERT_TRUE(Shows("enough gold"));
        Tap(*Windows().GetTopUI(), button);
        Settle();
        EXPECT_EQ(TakeDiary(), diary);
    }
}

TEST_F(GoodsCheckTest, AHeartIsRefusedWithItsReason) {
    // With four hearts one more fits and two don't.
    Save().SetHeart(4, Now());
    EXPECT_TRUE(IsRecivedHeart(1));
    EXPECT_FALSE(IsRecivedHeart(2));
    Settle();
    EXPECT_TRUE(Shows("that many hearts"));

    Save().AddItem(2001, 1);
    EXPECT_FALSE(IsRecivedHeart(1));
    Settle();
    EXPECT_TRUE(Shows("endless"));
}

TEST_F(GoodsCheckTest, AFreeOfferWaitsForItsPauseAndEndsAtItsLimit) {
    // Offer 202 may be used twice with three seconds between; 203 has no limit.
    AddContent("tables/shop.csv", "index,tab,onSale,moneyType,price,limitType,limitCount,cooltime\n"
                                  "202,2,1,7,0,Once,2,3\n"
                                  "203,2,1,6,10,None,0,0\n");
    ReloadContent();
    const ShopTable& offer = *TableStore::GetData<ShopTable>(202);
    const auto state = [&] {
        return std::tuple(TopWidgetFreeGoldCheck(), CooltimeCheck(offer), LimitCountCheck(offer));
    };
    EXPECT_EQ(state(), std::tuple(true, true, true));

    Save().LimitCountAdd(202, Now(), Paid::No);
    // After one use the pause holds the offer back, though its limit still allows another.
    EXPECT_EQ(state(), std::tuple(false, false, true));
    EXPECT_EQ(Tables().mRefresShopBadgeRefreshTime, Now() + 3);

    TickFor(3);
    EXPECT_EQ(state(), std::tuple(true, true, true));

    // This second use is dated three seconds back, so its pause is already over and only the limit
    // stops the offer.
    Save().LimitCountAdd(202, Now() - 3, Paid::No);
    EXPECT_EQ(state(), std::tuple(false, true, false));
    EXPECT_TRUE(LimitCountCheck(*TableStore::GetData<ShopTable>(203)));
}

} // namespace
} // namespace game
