#include "game/shop/UIShopBuyPopup.h"

#include "app/standins/StoreStandIn.h"
#include "game/events/battlepass/UIWindowBattlePass.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/scenes/GameSceneManager.h"
#include "game/shop/UIWindowShop.h"
#include "game/shop/packages/UIWindowShopAdRemove.h"
#include "game/shop/packages/UIWindowShopBeginnerPackage.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"

namespace game {
namespace {

constexpr int kWelcomeBasket = 601;

/// The way from a price in money to the store's own dialog, and back.
class UIShopBuyPopupTest : public AccountTest {
protected:
    UIShopBuyPopupTest() {
        GameSceneManager::Instance();
        LogIn();
    }

    static void StartStore() {
        UIStoreStandIn::Install();
        InAppPurchaseManager::Instance()->Initialize();
    }

    template <class Window> Window& Open() {
        Window& window = *Windows().OpenModalWindow<Window>();
        Settle();
        return window;
    }

    template <class Window> void TapIn(std::string_view part) {
        ASSERT_TRUE(Shown<Window>()) << part;
        Tap(*Shown<Window>(), part);
        // These 0.7 seconds let windows open and close and short answers arrive before the next
        // step.
        TickFor(0.7f);
    }

    void AskForBasket() {
        StartStore();
        Open<UIWindowShopBeginnerPackage>();
        TapIn<UIWindowShopBeginnerPackage>("buy");
    }

    void GoOnTo(int64_t time) {
        SetDate(time);
        // The date and the known server time are moved together, so that the two don't disagree
        // about the month.
        TimeManager::Instance()->SetRealServerTime(time);
        TickFor(0.7f);
    }

    void BookBasketUnheard() {
        // The purchase is put straight into the server's records. The player's own save knows
        // nothing of it, so the offer still looks available there.
        Server().Stored().AddPurchase(LoginState::Current().userKey, "unheard of", {kWelcomeBasket, Now()});
    }

    static bool Says(TextId text) { return Shows(TextTables::GetText(text)); }
};

TEST_F(UIShopBuyPopupTest, AStoreThatIsUnreachableIsAskedAgainAndThenItsPricesShow) {
    const auto askForPrice = [&] {
        TapIn<UIWindowShop>("diamond_list/view/0/card/button/buy");
        EXPECT_TRUE(Says(TextId::StoreUnreachable));
        TapIn<UIWindowDialogCommon>("confirm");
    };
    // StartStore wasn't called, so the first question finds no store and ends in the network
    // error.
    Open<UIWindowShop>();
    askForPrice();
    ASSERT_TRUE(Shown<UINetworkErrorPopup>());
    EXPECT_FALSE(UIIndicator::IsIndicate());
    PressBack();
    Settle();

    // Now there is a store, and confirming the question again brings the price onto the button
    // without opening the buying popup.
    UIStoreStandIn::Install();
    askForPrice();
    EXPECT_TRUE(Shows("$0.99"));
    EXPECT_FALSE(Shown<UINetworkErrorPopup>() || Shown<UIShopBuyPopup>());
}

TEST_F(UIShopBuyPopupTest, ALimitThatOnlyTheServerKnowsLogsOutAndTheOfferShowsAsSoldOut) {
    AskForBasket();
    BookBasketUnheard();
    TapIn<UIShopBuyPopup>("confirm");
    // The server knows of a purchase that the save lacks, so the player is logged out. The window
    // behind must then show the offer as sold out.
    EXPECT_TRUE(Shown<UINetworkErrorPopup>() && GameAccountManager::IsLogout());
    EXPECT_FALSE(Shown<UIStoreStandIn>() || Shown<UIShopBuyPopup>());
    EXPECT_TRUE(Shows("Sold out"));
}

TEST_F(UIShopBuyPopupTest, AnyOtherRefusalOfTheCheckKeepsThePlayerLoggedIn) {
    AskForBasket();
    // With its shop emptied the server refuses the check for another reason than a limit, and the
    // login must survive that.
    Server().Content().shop.clear();
    TapIn<UIShopBuyPopup>("confirm");
    EXPECT_TRUE(Shown<UINetworkErrorPopup>() && GameAccountManager::IsLogging());
    EXPECT_FALSE(Shown<UIStoreStandIn>() || Shown<UIShopBuyPopup>());
}

TEST_F(UIShopBuyPopupTest, ACheckWithoutAnswerCanBeConfirmedAgain) {
    AskForBasket();
    // The connection is cut instead of an answer to the check. The popup stays open behind the
    // error, and after the new login it can be confirmed a second time.
    Server().FailOnce("RSShopBuyCheckBody", {Fault::Kind::Cut});
    TapIn<UIShopBuyPopup>("confirm");
    ASSERT_TRUE(Shown<UINetworkErrorPopup>());
    PressBack();
    Settle();
    ASSERT_TRUE(TickUntil(GameAccountManager::IsLogging, 30));
    TickFor(1);
    TapIn<UIShopBuyPopup>("confirm");
    EXPECT_TRUE(Shown<UIStoreStandIn>());
}

TEST_F(UIShopBuyPopupTest, ClosedDuringTheCheckItBuysNothing) {
    AskForBasket();
    Server().FailOnce("RSShopBuyCheckBody", {.delay = 2});
    TapIn<UIShopBuyPopup>("confirm");
    // About 0.7 of the 2 seconds have passed, so the answer arrives after the popup was closed and
    // must not open the store.
    PressBack();
    TickFor(2);
    EXPECT_FALSE(Shown<UIStoreStandIn>() || Shown<UIShopBuyPopup>());
}

TEST_F(UIShopBuyPopupTest, AGoldenPassTellsHowLongItLastsAndIsNotSoldInTheNextMonth) {
    // Ten hours back from the start time and 31 days on is the moment at which the pass changes.
    constexpr int64_t kApril = kStartTime - 10 * 3600 + 31 * kDay;
    GoOnTo(kApril - 3 * 3600);
    StartStore();
    Open<UIWindowBattlePass>();
    TapIn<UIWindowBattlePass>("buy");
    ASSERT_TRUE(Shown<UIShopBuyPopup>());
    // A few ticks have passed since three hours before the end, so a little less than three hours
    // are left, and the display rounds down to 2. In the same way 90 seconds become 1 minute
    // below.
    EXPECT_EQ(TextOf(*Shown<UIShopBuyPopup>(), "left"), "2h left");
    EXPECT_TRUE(Shows("Take your prizes"));
    GoOnTo(kApril - 90);
    EXPECT_EQ(TextOf(*Shown<UIShopBuyPopup>(), "left"), "1m left");
    GoOnTo(kApril);
    // The popup closes by itself when its pass runs out.
    EXPECT_FALSE(Shown<UIShopBuyPopup>());

    // Whoever is in the store by then gets the new month's.
    GoOnTo(kApril + 30 * kDay - 5);
    TapIn<UIWindowBattlePass>("buy");
    TapIn<UIShopBuyPopup>("confirm");
    GoOnTo(kApril + 30 * kDay);
    TapIn<UIStoreStandIn>("store_buy");
    TickFor(1);
    EXPECT_EQ(TextOf(*Shown<UIWindowBattlePass>(), "title"), "Season 5");
    EXPECT_TRUE(Save().HasPaidPass());
}

TEST_F(UIShopBuyPopupTest, APaymentThatTheServerRefusesIsNotPassedOverInSilence) {
    StartStore();
    Server().Content().isDevelopment = false;
    Open<UIWindowShopAdRemove>();
    TapIn<UIWindowShopAdRemove>("first/button/buy");
    TapIn<UIShopBuyPopup>("confirm");
    TapIn<UIStoreStandIn>("store_buy");
    EXPECT_TRUE(Says(TextId::PurchaseFailed));
    EXPECT_FALSE(Save().IsUseAdRemovePeriod());
}

TEST_F(UIShopBuyPopupTest, ABasketThatIsPaidForInABreakIsPromisedAndThenSoldOut) {
    AskForBasket();
    TapIn<UIShopBuyPopup>("confirm");
    // The cut comes after the player has paid, so the answer is lost but the purchase isn't. It is
    // delivered later, and the basket then shows as sold out.
    Server().FailOnce("RQBShopBuyPacketBody", {Fault::Kind::Cut});
    TapIn<UIStoreStandIn>("store_buy");
    EXPECT_TRUE(Says(TextId::PurchaseOnItsWay));
    EXPECT_FALSE(Shown<UIShopBuyPopup>()) << "it is paid, and must not be offered again";
    EXPECT_TRUE(TickUntil([] { return Shows("Sold out"); }, 10));
    EXPECT_FALSE(Shown<UINetworkErrorPopup>());
}

TEST_F(UIShopBuyPopupTest, OnlyWhatStaysInTheMailboxIsSaidToArriveThere) {
    StartStore();
    // Of these offers only 503 may carry the sentence about the mail.
    const std::pair<int, bool> kOffers[] = {{101, false}, {503, true}, {501, false}, {701, false}, {2004, false}};
    for (const auto& [offer, staysThere] : kOffers) {
        SCOPED_TRACE(offer);
        Windows().OpenModalWindow<UIShopBuyPopup>({.offer = TableStore::GetNullableData<ShopTable>(offer)});
        Settle();
        EXPECT_EQ(Shows("It will arrive by mail."), staysThere);
        PressBack();
        Settle();
    }
}

} // namespace
} // namespace game
