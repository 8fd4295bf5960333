// Whatever is cut, and wherever: after the next start the goods are there, and only once.

#include "app/standins/StoreLedger.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "server/LocalServer.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using Kind = server::LocalServer::Fault::Kind;

constexpr int kFiftyDiamonds = 101;
// Brings 100 diamonds and 2 hammers, and counts as used up after one purchase.
constexpr int kWelcomeBasket = 601;
// Adds 30 days without advertisements. It is not expected to leave anything in the mailbox.
constexpr int kQuietMonth = 701;
constexpr int kHammer = 1011;

class PurchaseCutsTest : public PlayTest {
protected:
    void SetUp() override {
        Begin("--reached 12");
        Play("enter");
        // The goods at the start are the base for all later comparisons. ExpectAfterCrash moves
        // that base on, so it is read once.
        mUserKey = LoginState::Current().userKey;
        mDiamonds = Save().GetDiamondCount();
        mHammers = Save().GetItemCount(kHammer);
    }

    static CachingManager& Save() { return *CachingManager::Instance(); }
    server::LocalServer& Server() { return *Device().Server(); }

    /// Until the store's dialog takes taps.
    void AskFor(int product) {
        // Reset before each purchase, because the loops below read it to learn whether this one
        // has ended. The callback ignores the result, so the flag says that the purchase is over,
        // not that it succeeded.
        mHasEnded = false;
        InAppPurchaseManager::Instance()->PurchageItem(*TableStore::GetNullableData<ShopTable>(product),
                                                       [this](const auto&) { mHasEnded = true; });
        Play("wait 0.6");
    }

    void OpenMailboxWithGifts() {
        // These two mails are the 7 diamonds and 1 hammer that the tests then pass to
        // ExpectAfterCrash.
        Server().AddMail(mUserKey, {.itemId = static_cast<int>(GoodsType::Diamond), .quantity = 7});
        Server().AddMail(mUserKey, {.itemId = kHammer, .quantity = 1});
        Play("tap @mail; wait 0.6");
    }

    /// A game that has lost a frame is killed while it waits. After the other faults it first recovers by itself.
    void LiveThrough(Kind fault) {
        Play("wait 0.5");
        if (fault == Kind::Lose) return;
        // The server may have gone down with the fault, so it is started before the game is given
        // 8 seconds to recover.
        Server().Start();
        Play("wait 8");
    }

    /// Kills the game, starts it again, empties the mailbox, and looks at what has been gained since the last time.
    void ExpectAfterCrash(int diamonds, int hammers) {
        Play("crash; enter; wait 1.5");
        // Goods may have got as far as the mailbox before the crash, so it is emptied through the
        // game's own window until the server holds no more. HasFailure ends the loop if a step has
        // failed, which could otherwise go on for ever.
        while (!Server().MailboxOf(mUserKey).empty() && !HasFailure())
            Play("tap @mail; wait 0.6; tap @take_all; wait 0.5; restart; enter");
        // Requests still under way could change the server's count between the comparisons below.
        WaitUntil([] { return !WebManager::Instance()->HasRequests(); });

        // Adds to the base while comparing. With 50 diamonds a round, the second round expects 100
        // more than at the start, so goods that come twice or not at all show up in the round they
        // belong to.
        EXPECT_EQ(Save().GetDiamondCount(), mDiamonds += diamonds);
        EXPECT_EQ(Save().GetItemCount(kHammer), mHammers += hammers);
        // Server and save must agree on the diamonds, and the store must have no purchase left
        // that waits for its confirmation.
        EXPECT_EQ(Server().TabsOf(mUserKey)->diamond, Save().GetCopyDiamondData());
        EXPECT_TRUE(app::StoreLedger(Device().Folder()).Unconfirmed().empty());
    }

    bool mHasEnded = false;

private:
    int64_t mUserKey = 0;
    int64_t mDiamonds = 0;
    int64_t mHammers = 0;
};

class PurchaseFaultTest : public PurchaseCutsTest, public testing::WithParamInterface<Kind> {};

INSTANTIATE_TEST_SUITE_P(Faults, PurchaseFaultTest, testing::Values(Kind::Lose, Kind::Cut, Kind::Crash));

TEST_P(PurchaseFaultTest, OnEachFrameOfAPurchase) {
    // The request and the answer of buying, then those of opening the mail that brings the goods.
    // One purchase is made for each, with the fault on that frame.
    for (const char* event :
         {"RQBShopBuyPacketBody", "RSBShopBuyPacketBody", "RQMailOpenPacketBody", "RSMailOpenPacketBody"}) {
        SCOPED_TRACE(event);
        AskFor(kFiftyDiamonds);
        const int64_t before = Save().GetDiamondCount();
        // Set after the dialog is open and just before the tap, so it strikes this purchase. It
        // strikes once, which lets the recovery get through.
        Server().FailOnce(event, {GetParam()});
        Tap("store_buy");
        LiveThrough(GetParam());
        // Whatever the fault, the diamonds have not come yet at this point. They are counted after
        // the crash.
        EXPECT_EQ(Save().GetDiamondCount(), before);
        EXPECT_EQ(mHasEnded, GetParam() != Kind::Lose);
        EXPECT_EQ(MailBadge::IsShown(), GetParam() != Kind::Lose) << "the next session brings them, without a restart";
        ExpectAfterCrash(50, 0);
    }
}

TEST_P(PurchaseFaultTest, OnEachFrameOfOpeningMails) {
    for (const char* event : {"RQMailOpenPacketBody", "RSMailOpenPacketBody"}) {
        SCOPED_TRACE(event);
        OpenMailboxWithGifts();
        const int64_t before = Save().GetDiamondCount();
        Server().FailOnce(event, {GetParam()});
        Tap("take_all");
        LiveThrough(GetParam());
        EXPECT_EQ(Save().GetDiamondCount(), before);
        ExpectAfterCrash(7, 1);
    }
}

TEST_F(PurchaseCutsTest, TheGameIsKilledInEachTickOfAPurchase) {
    AskFor(kFiftyDiamonds);
    // Killed with the dialog open and nothing bought, so nothing may be gained.
    ExpectAfterCrash(0, 0);

    // Buys again and again and lets the game live one tick longer each time: 0 ticks, then 1, then
    // 2, until a purchase ends before the kill. So each tick of a purchase is hit once, and the
    // limit of 20 stops a purchase that never ends.
    for (int ticks = 0; !mHasEnded; ++ticks) {
        SCOPED_TRACE(ticks);
        ASSERT_LT(ticks, 20);
        AskFor(kFiftyDiamonds);
        Tap("store_buy");
        for (int tick = 0; tick < ticks; ++tick) Engine::Get().Tick();
        ExpectAfterCrash(50, 0);
    }
}

TEST_F(PurchaseCutsTest, TheGameIsKilledInEachTickOfWhatAParentHasAllowed) {
    bool hasBegun = false;
    for (int ticks = 0; !hasBegun; ++ticks) {
        SCOPED_TRACE(ticks);
        ASSERT_LT(ticks, 60);
        // A period that is over counts from now, and one that still runs is extended. The second
        // pass therefore expects about 60 days from now, not 30.
        const int64_t end = std::max(Save().GetAdRemovePeriodTime(), TimeManager::Now());
        AskFor(kQuietMonth);
        Tap("store_defer");
        InAppPurchaseManager::Instance()->Initialize();
        for (int tick = 0; tick < ticks; ++tick) Engine::Get().Tick();
        // Read before the crash, because afterwards the period has begun in each pass and the loop
        // would end too early.
        hasBegun = Save().GetAdRemovePeriodTime() > end;
        Play("crash; enter; wait 3");
        // 30 days are 2592000 seconds. The 20 seconds allow for the time that passes between the
        // reading and the purchase.
        EXPECT_NEAR(Save().GetAdRemovePeriodTime(), end + 30 * 24 * 60 * 60, 20);
        EXPECT_FALSE(MailBadge::IsShown());
    }
}

TEST_F(PurchaseCutsTest, TheGameIsKilledInEachTickOfOpeningMails) {
    bool hasArrived = false;
    for (int ticks = 0; !hasArrived; ++ticks) {
        SCOPED_TRACE(ticks);
        ASSERT_LT(ticks, 20);
        OpenMailboxWithGifts();
        Tap("take_all");
        for (int tick = 0; tick < ticks; ++tick) Engine::Get().Tick();
        // Read before the crash as well: an empty list means that the answer had arrived within
        // these ticks, so later ones need no try.
        hasArrived = Save().GetMailList().empty();
        ExpectAfterCrash(7, 1);
    }
}

TEST_F(PurchaseCutsTest, TheStoreNeverHearsOfTheConfirmation) {
    AskFor(kFiftyDiamonds);
    // The answer is held back for a moment, so that the ledger can be copied while the purchase is
    // still unconfirmed.
    Server().FailOnce("RSBShopBuyPacketBody", {.delay = 1});
    Tap("store_buy");
    const Path ledger = Device().Folder() / "store.json";
    const std::string unconfirmed = *ReadFile(ledger);
    WaitUntil([this] { return mHasEnded; });
    // Puts the old ledger back after the game has finished, so to the store the confirmation never
    // came. After the restart it offers the purchase again, which must not bring another 50
    // diamonds.
    ASSERT_TRUE(WriteFile(ledger, unconfirmed));
    ExpectAfterCrash(50, 0);
}

TEST_F(PurchaseCutsTest, ABasketWhoseAnswerIsLostArrivesAndIsSoldOut) {
    AskFor(kWelcomeBasket);
    Server().FailOnce("RSBShopBuyPacketBody", {Kind::Lose});
    Play("tap @store_buy; wait 0.5; crash; enter; wait 1.5");
    // The server has handled the purchase although its answer was lost, so the goods wait in the
    // mailbox after the restart.
    EXPECT_TRUE(MailBadge::IsShown());
    ExpectAfterCrash(100, 2);
    EXPECT_EQ(Save().GetLimitUseCount(kWelcomeBasket), 1);
}

} // namespace
} // namespace game
