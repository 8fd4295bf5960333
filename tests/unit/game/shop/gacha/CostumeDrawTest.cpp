/*
 * Draws costumes in the shop, paid with a ticket or with diamonds, while the test server picks the
 * prize. A tap sends the request, the answer takes the price and saves the prize, and only then
 * does the shop play its show and reveal it. The tests look into the gaps between these steps,
 * where a second tap, a spent price, a closed window or a lost connection could do harm.
 */
#include "engine/ui/Button.h"
#include "game/save/Settings.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/UIWindowShop.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/util/ClickLock.h"
#include "support/AccountTest.h"
#include "support/ScriptedServer.h"

namespace game {
namespace {

constexpr int kTicket = 2005;

class CostumeDrawTest : public AccountTest {
protected:
    CostumeDrawTest() { GameSceneManager::Instance(); }

    UIWindowShop& OpenDraw() {
        UIWindowShop& shop = *Windows().OpenModalWindow<UIWindowShop>({ShopTabTalbeType::Costume});
        Settle();
        return shop;
    }

    static std::vector<int> Costumes() {
        std::vector<int> costumes;
        // The list comes from the table, so the tests don't depend on which costumes are in the
        // group.
        for (const RowRef<RandomShopTable>& prize : *Tables().GetBuildingGachaGroup(Settings().costumeRandomshopGroup))
            costumes.push_back(prize->typeItem);
        return costumes;
    }
    static int64_t CostumesOwned() {
        int64_t owned = 0;
        // Counts are added up, so a second copy of the same costume would show as well.
        for (const int costume : Costumes()) owned += Save().GetItemCount(costume);
        return owned;
    }
};

TEST_F(CostumeDrawTest, ATicketPaysOnceAndThePrizeIsSavedBeforeItIsShown) {
    LogIn();
    Save().AddItem(kTicket, 1);
    const int64_t diamonds = Save().GetDiamondCount();
    UIWindowShop& shop = OpenDraw();
    Button& button = PartOf(shop, "use_ticket").Get<Button>();
    button.Click();
    // The second click comes before the server's answer and must not draw again.
    button.Click();

    // The lock is set when the prize has arrived. The costume is in the save by then, though the
    // show still has more than two seconds to run.
    ASSERT_TRUE(TickUntil(UIUtils::GetClickLock));
    EXPECT_EQ(CostumesOwned(), 1);
    TickFor(2);
    EXPECT_TRUE(UIUtils::GetClickLock());
    EXPECT_FALSE(Shows("Ta-da"));
    TickFor(1);
    EXPECT_TRUE(Shows("Ta-da"));
    EXPECT_FALSE(Shows("swapped"));

    Tap(shop, "take");
    Settle();
    EXPECT_TRUE(PartOf(shop, "knock").IsActive()) << "the last ticket is gone";
    RestartSave();
    // The ticket is gone and the diamonds are untouched, also after reading the save back from the
    // disk.
    EXPECT_EQ(std::tuple(CostumesOwned(), Save().GetItemCount(kTicket), Save().GetDiamondCount()),
              std::tuple(1, 0, diamonds));
}

TEST_F(CostumeDrawTest, WhoOwnsAllCostumesGetsDiamondsForATicketAndSpendsNone) {
    LogIn();
    // With every costume owned, whatever is drawn must be a repeat, which is swapped for 10
    // diamonds.
    for (const int costume : Costumes()) Save().AddItem(costume, 1);
    Save().AddItem(kTicket, 1);
    const int64_t diamonds = Save().GetDiamondCount();
    UIWindowShop& shop = OpenDraw();
    EXPECT_TRUE(Shows("comes back as 10 diamonds"));
    Tap(shop, "use_ticket");
    TickFor(3.5f);
    EXPECT_TRUE(Shows("swapped"));
    EXPECT_EQ(Save().GetDiamondCount(), diamonds + 10);

    Tap(shop, "take");
    Settle();
    // Paying with diamonds is refused outright to someone who owns everything, unlike paying with
    // a ticket.
    Tap(shop, "knock");
    TickFor(0.5f);
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::HasAllCostumes)));
    // This is long enough for a draw to finish, so one that started in spite of the message would
    // show in the counts.
    TickFor(3);
    EXPECT_EQ(Save().GetDiamondCount(), diamonds + 10);
    EXPECT_EQ(CostumesOwned(), std::ssize(Costumes()));
}

TEST_F(CostumeDrawTest, APriceThatIsSpentWhileTheServerDrawsBuysNothing) {
    LogIn();
    PartOf(OpenDraw(), "knock").Get<Button>().Click();
    // The request is already on its way when the diamonds vanish. The answer must then neither
    // give a costume nor push the diamonds below 0.
    Save().AddItem(GoodsType::Diamond, -Save().GetDiamondCount());
    TickFor(1);
    EXPECT_EQ(Save().GetDiamondCount(), 0);
    EXPECT_EQ(CostumesOwned(), 0);
}

TEST_F(CostumeDrawTest, LoggedOutNothingIsDrawn) {
    const int64_t diamonds = Save().GetDiamondCount();
    Tap(OpenDraw(), "knock");
    Settle();
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GoToLoginQuestion)));
    EXPECT_EQ(Save().GetDiamondCount(), diamonds);
}

TEST_F(CostumeDrawTest, WhileTheSessionIsBeingRestoredAKnockSaysSo) {
    LogIn();
    const UIWindowShop& shop = OpenDraw();
    // The login's answer is held back for five seconds. After the cut there is a time in which the
    // socket is connected again but the player isn't logged in, and the knock falls into it.
    Server().FailOnce("RSLoginPacketBody", {.delay = 5});
    Server().CutConnections();
    ASSERT_TRUE(TickUntil([] { return WebManager::IsConnectServer() && !GameAccountManager::IsLogging(); }, 10));
    Tap(shop, "knock");
    Settle();
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NoConnectionTitle)));
}

TEST_F(CostumeDrawTest, WithoutANetworkAKnockSaysSoAtOnceThoughTheSocketIsStillOpen) {
    LogIn();
    const UIWindowShop& shop = OpenDraw();
    const auto nothing = std::make_shared<ScriptedServer>();
    // Only the question of whether the network can be reached changes; the connection that is open
    // stays as it is.
    nothing->isReachable = false;
    Network::Get().Install(nothing);
    Tap(shop, "knock");
    TickFor(0.5f);
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NoConnectionTitle)));
}

TEST_F(CostumeDrawTest, APrizeThatComesWhileTheShopClosesIsStillShown) {
    LogIn();
    UIWindowShop& shop = OpenDraw();
    PartOf(shop, "knock").Get<Button>().Click();
    // The shop is closed right after the click, before the answer is there. The costume must still
    // be saved, and the prize is shown without the shop.
    shop.Close();
    TickFor(1);
    EXPECT_EQ(CostumesOwned(), 1);
    EXPECT_TRUE(Shows("For you"));
}

TEST_F(CostumeDrawTest, TheOddsAreSharesOfWhatIsListed) {
    // The chances are taken from the listed prizes only. The third row isn't counted: 25 of 975 +
    // 25 is 2.50%, while with its 500 it would be 1.67%. The rarer prize is listed first, although
    // its row comes second.
    AddContent("tables/randomshop_table.csv", "index,shopGroup,typeItem,valueItem,rating\n"
                                              "1,31,4012,1,975\n"
                                              "2,31,4011,1,25\n"
                                              "3,31,4001,1,500\n");
    ReloadContent();
    Tap(OpenDraw(), "odds");
    Settle();
    const UIBaseWindow& odds = *Windows().GetTopUI();
    EXPECT_EQ(TextOf(odds, "view/0/name"), "Straw-hat Pip");
    EXPECT_EQ(TextOf(odds, "view/0/chance"), "2.50%");
    EXPECT_EQ(TextOf(odds, "view/1/chance"), "97.50%");
}

} // namespace
} // namespace game
