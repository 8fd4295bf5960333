#include "game/shop/purchase/InAppPurchaseManager.h"

#include "app/standins/StoreLedger.h"
#include "app/standins/StoreStandIn.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/MailRequests.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/shop/purchase/ShopRequests.h"
#include "game/social/mail/NewMails.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using enum ResponseError;
using testing::ElementsAre;

constexpr int kFiftyDiamonds = 101;
constexpr int kDiamondsWithBonus = 102;
constexpr int kPicnicBasket = 503;
constexpr int kWelcomeBasket = 601;
constexpr int kQuietMonth = 701;

class InAppPurchaseManagerTest : public AccountTest {
protected:
    InAppPurchaseManagerTest() {
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        StartStore();
    }

    static InAppPurchaseManager& Till() { return *InAppPurchaseManager::Instance(); }
    static app::StoreLedger Ledger() { return app::StoreLedger(Engine::Get().PlayerFolder()); }
    static bool Says(TextId text) { return Shows(TextTables::GetText(text)); }
    std::vector<Mail> Mailbox() { return Server().MailboxOf(LoginState::Current().userKey); }

    /// It reads its ledger anew.
    static void StartStore() {
        // The store has to be in place before Initialize(), which connects the till to whatever is
        // installed.
        UIStoreStandIn::Install();
        Till().Initialize();
    }

    // Leaves the store's dialog open if one comes up. The code of each answer is appended to
    // mEnds, so a purchase that answers twice shows as two entries. The product must be in
    // ShopTable, since its row is dereferenced.
    void AskFor(int product) {
        Till().PurchageItem(*TableStore::GetNullableData<ShopTable>(product),
                            [this](const InAppPurchaseManager::Answer& answer) { mEnds.push_back(answer.code); });
        Settle();
    }

    void Choose(int product, std::string_view button) {
        AskFor(product);
        // A failed ASSERT leaves only Choose(); the calling test runs on.
        ASSERT_TRUE(Shown<UIStoreStandIn>());
        Tap(*Shown<UIStoreStandIn>(), button);
        Settle();
    }

    /// The server lets only one device play a game.
    void PlayOnPhone(const AuthUserInfo& user) {
        // A login with the identity that this device uses therefore ends the session here.
        mPhone.Use(Server().Connect(fmt::format("ws://here{}", kSocketPath)));
        mPhone.LogIn({.loginType = static_cast<int16_t>(user.authType), .uid = user.userId, .pin = user.accessToken});
    }

    std::vector<ResponseError> mEnds;
    WirePlayer mPhone{"phone"};
};

TEST_F(InAppPurchaseManagerTest, AStoreThatNeverAnswersTakesNoTapsForLong) {
    struct SilentStore : Store {
        // The listener is dropped, so the till hears neither prices nor a failure and has to lift
        // its indicator by its own clock, within 1.1 seconds.
        void Connect(std::vector<Product> /*products*/, Listener /*listener*/) override {}
    };
    Store::Install(std::make_unique<SilentStore>());
    Till().Initialize();
    EXPECT_TRUE(UIIndicator::IsIndicate());
    TickFor(1.1f);
    EXPECT_FALSE(UIIndicator::IsIndicate());
    AskFor(kFiftyDiamonds);
    EXPECT_EQ(mEnds.size(), 1u) << "It ends at once, since there is no price yet.";
}

TEST_F(InAppPurchaseManagerTest, BoughtDiamondsArriveAtOnceAndTheBonusIsFree) {
    EXPECT_EQ(Till().GetProductPrice(kDiamondsWithBonus), "$4.99");
    EXPECT_EQ(Till().GetProductPrice(203), "...");
    const int64_t before = Save().GetDiamondCount();
    Choose(kDiamondsWithBonus, "store_buy");

    EXPECT_THAT(mEnds, ElementsAre(NONE));
    EXPECT_FALSE(MailBadge::IsShown() || UIIndicator::IsIndicate() || Till().InAppPurchasing());
    EXPECT_TRUE(Ledger().Unconfirmed().empty() && Mailbox().empty());
    RestartSave();
    // The product brings 275 diamonds, but only 250 of them count as paid; the other 25 are the
    // bonus.
    EXPECT_EQ(Save().GetDiamondCount(), before + 275);
    EXPECT_EQ(Save().GetCopyDiamondData().paidDia, 250);
}

TEST_F(InAppPurchaseManagerTest, APackageWaitsInTheMailboxAndADialogSaysSoOnlyOnce) {
    Choose(kPicnicBasket, "store_buy");
    EXPECT_TRUE(MailBadge::IsShown() && Says(TextId::PurchaseInMailbox));
    ASSERT_TRUE(Shown<UIWindowDialogCommon>());
    // Closes the dialog of the first purchase, so that one seen after the second could only be
    // new.
    PressBack();
    Settle();

    Choose(kPicnicBasket, "store_buy");
    EXPECT_TRUE(Says(TextId::PurchaseInMailbox));
    EXPECT_FALSE(Shown<UIWindowDialogCommon>());
    EXPECT_EQ(Mailbox().size(), 2u);
}

TEST_F(InAppPurchaseManagerTest, EachEndWithoutAPurchaseTellsTheCallerOnceAndLocksNothing) {
    // The entries run in this order on one login. Logging out comes last because nothing logs in
    // again afterwards.
    const std::pair<const char*, std::function<void()>> kEnds[] = {
        {"cancelled", [&] { Choose(kFiftyDiamonds, "store_cancel"); }},
        {"not in the store", [&] { AskFor(203); }},
        {"the dialog is taken away",
         [&] {
             AskFor(kFiftyDiamonds);
             Shown<UIStoreStandIn>()->InActive();
         }},
        {"the upload is cut",
         [&] {
             // Unsaved changes make the purchase upload the save first, and that upload is what
             // the fault cuts. The store's dialog is not reached.
             Save().DirtyCaching();
             Server().FailOnce("RQCacheChangeUploadPacket", {Fault::Kind::Cut});
             AskFor(kFiftyDiamonds);
         }},
        {"logged out",
         [&] {
             Account().OnLogout(GameAccountManager::SignOut::No);
             AskFor(kFiftyDiamonds);
         }},
    };
    for (const auto& [what, end] : kEnds) {
        SCOPED_TRACE(what);
        end();
        Settle();
        // Emptying mEnds each time lets the next entry count its own answers only.
        EXPECT_THAT(std::exchange(mEnds, {}), ElementsAre(NO_ANSWER));
        EXPECT_FALSE(UIIndicator::IsIndicate() || Till().InAppPurchasing() || Shown<UIStoreStandIn>());
    }
    EXPECT_TRUE(Shown<UINetworkErrorPopup>());
    EXPECT_TRUE(Ledger().Unconfirmed().empty());
}

TEST_F(InAppPurchaseManagerTest, ASecondTapStartsNoSecondPurchase) {
    Save().DirtyCaching();
    // The late answer holds the first purchase in its upload while the second is asked for. The
    // second ends first, with NO_ANSWER. The dialog that then opens belongs to the first, so the
    // tap inside Choose(kDiamondsWithBonus) buys product 101 and the save gains 50 paid diamonds,
    // not 250.
    Server().FailOnce("RSCacheChangeUploadPacket", {.delay = 0.7});
    AskFor(kFiftyDiamonds);
    Choose(kDiamondsWithBonus, "store_buy");
    EXPECT_THAT(mEnds, ElementsAre(NO_ANSWER, NONE));
    EXPECT_EQ(Save().GetCopyDiamondData().paidDia, 50);
}

TEST_F(InAppPurchaseManagerTest, ADeferredPurchaseIsFinishedWhenItStandsInTheWay) {
    Choose(kFiftyDiamonds, "store_defer");
    EXPECT_TRUE(Mailbox().empty());
    // No second dialog of the store is expected here: the deferred payment for the same product is
    // found instead, the request ends with NONE, and a message tells that it is pending. Its goods
    // are looked for after the confirmation.
    AskFor(kFiftyDiamonds);
    Settle();
    EXPECT_THAT(mEnds, ElementsAre(NO_ANSWER, NONE));
    ASSERT_TRUE(Shown<UIWindowDialogCommon>());
    EXPECT_EQ(Shown<UIWindowDialogCommon>()->Description(), TextTables::GetText(TextId::PurchasePending));

    Shown<UIWindowDialogCommon>()->OnConfirmClick();
    Settle();
    EXPECT_EQ(Mailbox().size(), 1u);
    EXPECT_TRUE(MailBadge::IsShown() && Ledger().Unconfirmed().empty());
}

TEST_F(InAppPurchaseManagerTest, LeftOversGoOneByOneEachToItsOwner) {
    WirePlayer other("other-device");
    other.Use(Server().Connect(fmt::format("ws://here{}", kSocketPath)));
    const int64_t otherKey = other.LogIn().body.userKey;
    // These diamonds go straight into the save, so they don't count in the mailbox below.
    Choose(kFiftyDiamonds, "store_buy");
    TickFor(1);

    const std::string me = std::to_string(LoginState::Current().userKey);
    // One payment belongs to this player, one to the other device's player and one to nobody. The
    // last goes to whoever is logged in, which makes two mails here and one there.
    for (const std::string& owner : {me, std::to_string(otherKey), std::string()})
        ASSERT_TRUE(Ledger().Add("102", owner));
    std::vector<int64_t> sendTimes;
    // Notes when each purchase request passes and lets it through unharmed. The function holds
    // sendTimes by reference, so it is taken out again before that vector goes.
    Server().SetFaults([&](const server::LocalServer::Passage& passage) {
        if (passage.event.starts_with("RQ") && passage.event.find("ShopBuy") != std::string_view::npos)
            sendTimes.push_back(Clock::Get().UtcMilliseconds());
        return Fault();
    });
    StartStore();
    // A second start while the first is still at work must not double the requests: three payments
    // have to make exactly three.
    Till().Initialize();
    TickFor(5);
    Server().SetFaults({});

    ASSERT_EQ(sendTimes.size(), 3u);
    EXPECT_GE(std::min(sendTimes[1] - sendTimes[0], sendTimes[2] - sendTimes[1]), 600);
    EXPECT_EQ(Mailbox().size(), 2u);
    EXPECT_EQ(Server().MailboxOf(otherKey).size(), 1u);
    EXPECT_TRUE(Ledger().Unconfirmed().empty());
}

TEST_F(InAppPurchaseManagerTest, WhoIsBuyingWaitsForNoLeftOvers) {
    // Requests for left-overs keep 600 milliseconds apart, as the test above shows, so five of
    // them take a while. The new purchase has to end while at least two still wait.
    for (int i = 0; i < 5; ++i) ASSERT_TRUE(Ledger().Add(std::to_string(kPicnicBasket), ""));
    StartStore();
    Choose(kFiftyDiamonds, "store_buy");
    EXPECT_TRUE(TickUntil([&] { return !mEnds.empty(); }, 5));
    EXPECT_GE(Ledger().Unconfirmed().size(), 2u);
}

TEST_F(InAppPurchaseManagerTest, WhatTheServerCannotSellNowArrivesOnceItCan) {
    // Buys while the server can't sell the product, then mends the server and starts the store
    // again. In between, the ledger must keep the payment, for it is all that is left to bring the
    // goods by. The badge is cleared first, so that its return proves the late delivery.
    const auto expectLate = [&](std::string_view what, int product, const std::function<void()>& mend) {
        SCOPED_TRACE(what);
        MailBadge::Set(false);
        const size_t before = Mailbox().size();
        Choose(product, "store_buy");
        EXPECT_TRUE(Says(TextId::PurchaseOnItsWay));
        EXPECT_TRUE(Ledger().Holds(std::to_string(product)));
        EXPECT_EQ(Mailbox().size(), before);
        mend();
        PressBack();
        StartStore();
        TickFor(1);
        EXPECT_TRUE(Ledger().Unconfirmed().empty() && MailBadge::IsShown());
        // Even diamonds come by mail when they are late; only those delivered during the purchase
        // go straight into the save.
        EXPECT_EQ(Mailbox().size(), before + 1);
    };
    const std::vector<ShopTable> before = Server().Content().shop;
    const auto takeBack = [&] { Server().Content().shop = before; };
    for (ShopTable& row : Server().Content().shop) row.productId_g += ".new";
    expectLate("the store's products were renamed", kFiftyDiamonds, takeBack);
    Server().Content().shop.clear();
    expectLate("the shop was published without that row", kWelcomeBasket, takeBack);
    // The caller hears of success both times, although the goods came later.
    EXPECT_THAT(mEnds, ElementsAre(NONE, NONE));
}

TEST_F(InAppPurchaseManagerTest, OnlyAFinalRefusalEndsThePurchaseAtTheStore) {
    Server().Content().isDevelopment = false;
    Choose(kFiftyDiamonds, "store_buy");
    EXPECT_THAT(mEnds, ElementsAre(INVALID_RECEIPT));
    // An unconfirmed payment would be tried again at the next start. This refusal can't change, so
    // the payment leaves the ledger without bringing goods.
    EXPECT_TRUE(Ledger().Unconfirmed().empty() && Mailbox().empty());
}

TEST_F(InAppPurchaseManagerTest, WhatAParentAllowsLateIsGivenWhateverHasHappenedMeanwhile) {
    const AuthUserInfo maple = Identity(LoginType::Facebook, "maple");
    // The events add up, since each round goes on with the game that the round before has left.
    const std::pair<const char*, std::function<void()>> kEvents[] = {
        {"it was bought on another device",
         [&] { Server().Stored().AddPurchase(LoginState::Current().userKey, "phone's", {kWelcomeBasket, Now()}); }},
        {"the month turned", [&] { SetDate(Now() + 40 * kDay); }},
        {"the server lost its data",
         [&] {
             Server().Stop();
             Server().Stored() = std::move(*server::Store::Open({}));
             Server().Start();
             // One mail from each of the first two rounds. The purchase booked under "phone's"
             // went directly into the server's store and has no mail.
             EXPECT_TRUE(TickUntil([&] { return Mailbox().size() == 2; }, 30)) << "what was bought before";
         }},
        {"another game was loaded",
         [&] {
             // The phone's login makes sure that the server has a game under this name before this
             // device loads it.
             PlayOnPhone(maple);
             bool isLoaded = false;
             Account().RequestAccountLoginWithLink(
                 maple, [&](AuthErrorCode code) { isLoaded = code == AuthErrorCode::SUCCESS; });
             EXPECT_TRUE(TickUntil([&] { return isLoaded; }, 30));
         }},
    };
    for (const auto& [what, happen] : kEvents) {
        SCOPED_TRACE(what);
        MailBadge::Set(false);
        Choose(kWelcomeBasket, "store_defer");
        happen();
        // Counted after the event, which may itself change the mailbox or the player whose mailbox
        // is read.
        const size_t before = Mailbox().size();
        StartStore();
        TickFor(3);
        EXPECT_EQ(Mailbox().size(), before + 1);
        EXPECT_TRUE(Ledger().Unconfirmed().empty() && MailBadge::IsShown());
        EXPECT_GE(Save().GetLimitUseCount(kWelcomeBasket), 1);
    }
}

TEST_F(InAppPurchaseManagerTest, NoAdsThatAParentAllowsLateBeginsByItselfAndOnceWhateverBreaks) {
    constexpr int64_t kMonth = 30 * kDay;
    Server().AddMail(LoginState::Current().userKey, {.itemId = static_cast<int>(GoodsType::Gold), .quantity = 1});
    Choose(kQuietMonth, "store_defer");
    StartStore();
    TickFor(2);
    EXPECT_TRUE(Save().IsUseAdRemovePeriod());
    EXPECT_TRUE(MailBadge::IsShown()) << "The other letter is news.";
    // Clears the letters away, so that from here on the badge and the mailbox can tell only of the
    // month itself.
    RequestMailOpen(Save().GetMailList(), {});
    MailBadge::Set(false);
    for (const char* event : {"RQBShopBuyPacketBody", "RSBShopBuyPacketBody", "RSMailListPacketBody",
                              "RQMailOpenPacketBody", "RSMailOpenPacketBody"}) {
        for (const Fault::Kind kind : {Fault::Kind::Lose, Fault::Kind::Cut}) {
            SCOPED_TRACE(fmt::format("{} {}", event, static_cast<int>(kind)));
            const int64_t before = Save().GetAdRemovePeriodTime();
            Choose(kQuietMonth, "store_defer");
            // Planned after the deferred purchase, so that the fault strikes the delivery that
            // StartStore() sets off. Five frames and two kinds of fault make ten rounds.
            Server().FailOnce(event, {kind});
            StartStore();
            TickFor(63); // The break ends, and the lobby looks for mails.
            LookForNewMails();
            TickFor(5);
            // Exactly one month more: a lost delivery would add nothing, and one repeated after a
            // lost answer would add 60 days. The second of tolerance is for the clock.
            EXPECT_NEAR(Save().GetAdRemovePeriodTime(), before + kMonth, 1);
            EXPECT_FALSE(MailBadge::IsShown());
            EXPECT_TRUE(Mailbox().empty() && Ledger().Unconfirmed().empty() && Windows().ShownWindows().empty());
        }
    }
}

TEST_F(InAppPurchaseManagerTest, AfterABreakTheGoodsComeWithTheNextConnection) {
    for (const char* event : {"RQBShopBuyPacketBody", "RSBShopBuyPacketBody"}) {
        for (const Fault::Kind kind : {Fault::Kind::Lose, Fault::Kind::Cut}) {
            SCOPED_TRACE(fmt::format("{} {}", event, static_cast<int>(kind)));
            MailBadge::Set(false);
            const size_t before = Mailbox().size();
            // If the request is lost, the server has not booked the purchase; if the answer is
            // lost, it may have. Sending the payment again must lead to one mail in both cases.
            Server().FailOnce(event, {kind});
            Choose(kPicnicBasket, "store_buy");
            EXPECT_TRUE(TickUntil([&] { return !mEnds.empty(); }, 20));
            // The store took the payment, so the caller hears NONE even though the server's answer
            // is missing.
            EXPECT_THAT(std::exchange(mEnds, {}), ElementsAre(NONE));
            EXPECT_TRUE(Says(TextId::PurchaseOnItsWay));
            EXPECT_TRUE(TickUntil(GameAccountManager::IsLogging, 20));
            TickFor(1);
            EXPECT_TRUE(MailBadge::IsShown() && Ledger().Unconfirmed().empty());
            EXPECT_EQ(Mailbox().size(), before + 1);
            PressBack();
        }
    }
}

TEST_F(InAppPurchaseManagerTest, WhoIsThrownOutWhilePayingFindsTheGoodsAfterTheNextLogin) {
    const AuthUserInfo maple = Identity(LoginType::Facebook, "maple");
    // Ties this game to the name, so that the phone's login below takes over this very game and
    // not another.
    RequestAccountLink(maple, {});
    AskFor(kPicnicBasket);
    PlayOnPhone(maple);
    Settle();
    ASSERT_TRUE(GameAccountManager::IsLogout());
    // The store's dialog has outlived the session, and the payment is made while nobody is logged
    // in.
    Tap(*Shown<UIStoreStandIn>(), "store_buy");
    EXPECT_TRUE(TickUntil([&] { return !mEnds.empty(); }, 10));
    EXPECT_TRUE(Says(TextId::PurchaseOnItsWay));
    EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    TickFor(1);
    EXPECT_TRUE(MailBadge::IsShown() && Ledger().Unconfirmed().empty());
}

TEST_F(InAppPurchaseManagerTest, APurchaseThatAnotherDeviceHasBookedFirstIsInTheMailbox) {
    Server().SetFaults([this](const server::LocalServer::Passage& passage) {
        if (passage.event == "RQBShopBuyPacketBody")
            Server().Stored().AddPurchase(LoginState::Current().userKey, Ledger().Unconfirmed().front().transactionId,
                                          {});
        return Fault();
    });
    Choose(kPicnicBasket, "store_buy");
    EXPECT_THAT(mEnds, ElementsAre(ALREADY_PURCHASED));
    EXPECT_TRUE(Says(TextId::PurchaseInMailbox) && MailBadge::IsShown());
}

TEST_F(InAppPurchaseManagerTest, WhatIsTooMuchForOneDayArrivesOnTheNext) {
    // Two hundred purchases booked today fill the day's allowance, so the next one is put off.
    // They are written directly into the server's store and leave the mailbox empty.
    for (int i = 0; i < 200; ++i)
        Server().Stored().AddPurchase(LoginState::Current().userKey, fmt::format("flood{}", i), {kPicnicBasket, Now()});
    Choose(kFiftyDiamonds, "store_buy");
    EXPECT_THAT(mEnds, ElementsAre(NONE));
    EXPECT_TRUE(Says(TextId::PurchaseOnItsWay));
    EXPECT_TRUE(Ledger().Holds("101") && Mailbox().empty());

    SetDate(Now() + kDay);
    StartStore();
    TickFor(1);
    EXPECT_TRUE(Ledger().Unconfirmed().empty());
    EXPECT_EQ(Mailbox().size(), 1u);
}

TEST_F(InAppPurchaseManagerTest, ACheckThatFindsTheLimitReachedTeachesTheSave) {
    // Only the server knows of this purchase. The save's count can reach 1 only through the answer
    // to the check.
    Server().Stored().AddPurchase(LoginState::Current().userKey, "unheard of", {kWelcomeBasket, Now()});
    RequestShopCheck(kWelcomeBasket, [&](const auto& answer) { mEnds.push_back(answer.code); });
    Settle();
    EXPECT_THAT(mEnds, ElementsAre(PURCHASED_LIMIT));
    EXPECT_EQ(Save().GetLimitUseCount(kWelcomeBasket), 1);
}

} // namespace
} // namespace game
