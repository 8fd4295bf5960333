/*
 * Taps through the shop window as a player would, using the lobby's save and the shop table, and
 * checks tabs, purchases, limits and badges. OpenShop lets the window settle before it is
 * returned, and a tap on an offer opens a popup on top, which Top then finds. Where time matters,
 * the tests move the date by hand.
 */
#include "game/shop/UIWindowShop.h"

#include "game/scenes/GameSceneManager.h"
#include "game/shop/CreateShopUI.h"
#include "game/shop/ShopBadges.h"
#include "game/shop/UIShopBuyPopup.h"
#include "game/tables/rows/ItemRows.h"
#include "support/LobbyTest.h"

namespace game {
namespace {

using enum ShopTabTalbeType;

class UIWindowShopTest : public LobbyTest {
protected:
    UIWindowShopTest() { GameSceneManager::Instance(); }

    UIWindowShop& OpenShop(ShopTabTalbeType tab) {
        UIUtils::CreateShopUI(tab);
        Settle();
        Settle();
        return *Windows().FindUIWindow<UIWindowShop>(Inactive::Skip);
    }

    void TapAndWait(const Component& window, std::string_view part) {
        Tap(window, part);
        Settle();
    }

    static UIBaseWindow& Top() { return *Windows().GetTopUI(); }
};

TEST_F(UIWindowShopTest, OpensOnDiamondsAndLaterOnTheTabOfTheLastVisit) {
    // None leaves the choice of the tab to the shop.
    UIWindowShop& shop = OpenShop(None);
    EXPECT_TRUE(IsShown(shop, "diamond_list"));
    EXPECT_TRUE(Shows("See price")) << "no store has answered";

    TapAndWait(shop, "lives");
    PressBack();
    Settle();
    EXPECT_TRUE(shop.IsClose());
    // The closed window is shown again, and it opens on the hearts because that tab was chosen
    // last.
    OpenShop(None);
    EXPECT_TRUE(IsShown(shop, "heart_list"));

    // A tap on the gold in the bar switches the open shop to another tab.
    TapAndWait(Bar(), "gold");
    EXPECT_TRUE(IsShown(shop, "gold_list"));
    EXPECT_FALSE(IsShown(shop, "heart_list"));
}

TEST_F(UIWindowShopTest, TwoTapsBuyOnce) {
    const int64_t gold = Save().GetGoldCount();
    const int64_t diamonds = Save().GetDiamondCount();
    TapAndWait(OpenShop(Gold), "gold_list/view/2/card/button/buy");
    EXPECT_TRUE(Shows("Gold x500"));

    const UIBaseWindow& popup = Top();
    Tap(popup, "confirm");
    // No tick lies between the two taps, so the second meets a popup that has already been
    // confirmed. The save must show the price of 10 and the 500 gold once.
    Tap(popup, "confirm");
    Settle();
    EXPECT_EQ(Save().GetGoldCount(), gold + 500);
    EXPECT_EQ(Save().GetDiamondCount(), diamonds - 10);
    EXPECT_TRUE(Shows("All yours!"));
}

TEST_F(UIWindowShopTest, ARefusedPurchaseCanBeConfirmedAgain) {
    TapAndWait(OpenShop(Package), "pack_list/view/1/card/button/buy");
    const UIBaseWindow& popup = Top();
    // The diamonds are taken away while the popup is open, so the lack is found only on
    // confirming.
    Save().AddItem(GoodsType::Diamond, -Save().GetDiamondCount());
    TapAndWait(popup, "confirm");
    EXPECT_TRUE(Shows("enough diamonds"));
    // This closes the dialog about the diamonds; the popup below it stays and can be used again.
    PressBack();
    Settle();

    // Exactly the price is given back, so 0 must be left afterwards.
    Save().AddItem(GoodsType::Diamond, 25);
    TapAndWait(popup, "confirm");
    EXPECT_EQ(Save().GetDiamondCount(), 0);
    EXPECT_TRUE(Shows("Rainbow x1")) << "what was in the package";
}

TEST_F(UIWindowShopTest, PocketMoneyIsSoldOutUntilTheNextDay) {
    UIWindowShop& shop = OpenShop(Gold);
    TapAndWait(shop, "gold_list/view/0/card/button/buy");
    TapAndWait(Top(), "confirm");
    EXPECT_TRUE(Shows("0 left today"));
    // A sold out offer still has a button, which tells when the offer returns.
    TapAndWait(shop, "gold_list/view/0/card/button/sold_out");
    EXPECT_TRUE(Shows("sold out.\nBack in: "));
    PressBack();

    SetDate(Now() + 24 * 3600);
    Settle();
    // The limit is renewed here while the card still shows its old button. A tap on that one finds
    // the offer available and says so, and the card is up to date afterwards.
    Save().ExpireDataRefresh();
    TapAndWait(shop, "gold_list/view/0/card/button/sold_out");
    EXPECT_TRUE(Shows("Fresh stock"));
    PressBack();
    Settle();
    EXPECT_TRUE(Shows("1 left today"));
}

TEST_F(UIWindowShopTest, APauseCountsDownAndThenButtonAndBadgeAreBack) {
    Save().LimitCountAdd(201, Now(), Paid::No);
    // The pause is 300 seconds, of which 30 are over. That leaves 270, or 04:30, and the ticks
    // while the shop opens bring it to 04:29.
    Save().LimitCountAdd(202, Now() - 30, Paid::No);
    ShopAllBadgeRefrsh();
    UIWindowShop& shop = OpenShop(Gold);
    EXPECT_TRUE(Shows("04:29"));
    EXPECT_FALSE(IsShown(shop, "coins/news"));

    // After these 270 seconds the pause of 202 is over, so its button can be tapped and the badge
    // has something to announce.
    SetDate(Now() + 270);
    CheckUpdateShopBadge();
    Settle();
    EXPECT_TRUE(IsShown(shop, "gold_list/view/1/card/button/watch"));
    EXPECT_TRUE(IsShown(shop, "coins/news"));
}

TEST_F(UIWindowShopTest, AUsedUpOfferGivesWayToItsSuccessorAndItsPrice) {
    // Offer 1 allows one purchase a day and names 2 as its successor. Offer 2 has tab 0, and still
    // it takes the place of offer 1 in the gold list once that is used up.
    AddContent("tables/shop.csv",
               "index,tab,onSale,name,itemId,itemCount,moneyType,price,limitType,limitCount,nextItem\n"
               "1,2,1,22000010,10,100,7,0,Day,1,2\n"
               "2,0,1,22000010,10,777,6,3,None,0,0\n");
    ReloadContent();
    Save().LimitCountAdd(1, Now(), Paid::No);
    TapAndWait(OpenShop(Gold), "gold_list/view/0/card/button/buy");
    EXPECT_TRUE(Shows("Gold x777"));
}

} // namespace
} // namespace game
