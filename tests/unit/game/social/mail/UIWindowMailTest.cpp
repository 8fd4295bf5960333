/*
 * Takes letters from the mailbox and checks that the list, the inventory, the badge and the
 * server's copy of the save agree afterwards. Most tests put mails on the server, open the window,
 * tap a row or the button that takes all, and read the save. Delayed answers leave room for a
 * second tap or a change of month in between. Some tests skip the window and open mails by
 * request, to compare exactly what was granted with what the server stored.
 */
#include "game/social/mail/UIWindowMail.h"

#include "game/account/SaveSync.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/social/mail/NewMails.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/rewards/UIRewardTallPopUp.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

constexpr int kHeart = 5;
constexpr int kDiamond = 6;
constexpr int kStar = 8;
constexpr int kGold = 10;
constexpr int kHammer = 1011;
// Taken from the mail, this one is added to the hammers: two of it raise the count of kHammer by
// two.
constexpr int kHammersTwin = 9500;
constexpr int kEndlessHearts = 2001;
constexpr int kQuietMonth = 2002;
constexpr int kStrawHat = 4011;
constexpr int kCocoaFlask = 5001;

class UIWindowMailTest : public AccountTest {
protected:
    UIWindowMailTest() { EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS); }

    static UIWindowMail& Window() { return *Shown<UIWindowMail>(); }
    static bool Says(TextId text) { return Shows(TextTables::GetText(text)); }

    // The mails are put on the server before the window opens, because opening it is what fetches
    // them. An empty list just opens the mailbox again.
    void OpenWith(std::initializer_list<Mail> mails) {
        for (const Mail& mail : mails) Server().AddMail(LoginState::Current().userKey, mail);
        UIUtils::OpenMailbox();
        TickFor(1);
    }

    // Runs only 0.4 seconds, so an answer delayed by 1 is still on its way when the next tap
    // comes. Rows count from the top, in the order in which the window shows them.
    void Take(int row) {
        SceneObject& letter = *PartOf(Window(), "letters").Get<UIListView>().GetItemObject(row);
        player::Tap(ScreenPointOf(*letter.FindChild("take", Depth::Children)));
        TickFor(0.4f);
    }

    static std::vector<int> ListedItems() {
        std::vector<int> items;
        for (const Mail& mail : Save().GetMailList()) items.push_back(mail.itemId);
        return items;
    }
};

TEST_F(UIWindowMailTest, TheOrderIsThePlayersChoiceAndOutlastsTheWindow) {
    MailBadge::Set(true);
    OpenWith({{.itemId = kGold, .arrived = 1, .expire = Now() + 100, .content = "Sorry for the wait"},
              {.itemId = kDiamond, .arrived = 2, .expire = Now() + 200},
              {.itemId = kHammer, .arrived = 2, .expire = Now() + 300}});
    EXPECT_FALSE(MailBadge::IsShown());
    EXPECT_TRUE(Shows("Sorry for the wait"));
    // At first the latest arrivals come first, so the gold that arrived at 1 is last.
    // "ending_soon" sorts by expiry instead, 100 before 200 before 300, and this choice has to
    // survive closing the window.
    EXPECT_THAT(ListedItems(), ElementsAre(kHammer, kDiamond, kGold));

    Tap(Window(), "ending_soon");
    PressBack();
    Settle();
    OpenWith({});
    EXPECT_THAT(ListedItems(), ElementsAre(kGold, kDiamond, kHammer));
}

TEST_F(UIWindowMailTest, AfterASleepTheLettersTellWhatTimeIsLeft) {
    constexpr int kDay = 24 * 60 * 60;
    // The extra 100 seconds keep the ticks from turning five days into four, as the days are
    // rounded down. After three days asleep a little more than two are left.
    OpenWith({{.itemId = kGold, .quantity = 1, .expire = Now() + 5 * kDay + 100}});
    EXPECT_TRUE(Shows("5d"));
    Clock::Get().PretendSleep(3 * kDay);
    TickFor(1);
    EXPECT_TRUE(Shows("2d"));
}

TEST_F(UIWindowMailTest, AGoldenPassTakenBeforeTheNewMonthWasNoticedIsKept) {
    // Makes the stored season an old one before the pass is taken. The refresh then notices the
    // new month only afterwards, and it must not clear the pass that has just been granted.
    Save().GameCache().userCache.playPass.season = 202001;
    OpenWith({{.itemId = Settings().attendanceId, .quantity = 1, .expire = Now() + 100}});
    Take(0);
    EXPECT_TRUE(Save().HasPaidPass());
    EXPECT_TRUE(Save().PlayPassSeasonRefrsh());
    EXPECT_TRUE(Save().HasPaidPass());
}

TEST_F(UIWindowMailTest, AGoldenPassIsKeptIfTheMonthEndsWhileTheServerAnswers) {
    OpenWith({{.itemId = Settings().attendanceId, .quantity = 1, .expire = Now() + 100}});
    Server().FailOnce("RSMailOpenPacketBody", {.delay = 1});
    Take(0);
    // The answer is still on its way here, 0.4 of its 1 second having passed. Setting the season
    // back now has the month change between the tap and the grant.
    Save().GameCache().userCache.playPass.season = 202001;
    TickFor(1);
    EXPECT_TRUE(Save().PlayPassSeasonRefrsh());
    EXPECT_TRUE(Save().HasPaidPass());
}

TEST_F(UIWindowMailTest, AGoldenPassTakenInTheMonthsLastMinutesLastsForTheNextOneToo) {
    constexpr int64_t kApril = kStartTime - 10 * 3600 + 31 * kDay;
    // Moves the device's date and the server's time together, so that the two can't disagree about
    // the month.
    const auto goOnTo = [](int64_t time) {
        SetDate(time);
        TimeManager::Instance()->SetRealServerTime(time);
        EXPECT_TRUE(Save().PlayPassSeasonRefrsh());
    };
    const struct {
        int64_t taken;
        int owned;
        bool isGoldenInApril;
    } cases[] = {{kApril - 700, 0, false}, {kApril - 590, 0, true}, {kApril - 5, 0, true}, {kApril - 5, 1, true}};
    // A pass taken 700 seconds before April ends with March, while one taken 590 seconds before it
    // lasts through April too, even if the player already has one for March. None lasts into May.
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        goOnTo(each.taken);
        // Brings the count to what the case asks for, whatever the round before has left: if 1 is
        // there and 0 is wanted, -1 is added.
        Save().AddItem(Settings().attendanceId, each.owned - Save().GetItemCount(Settings().attendanceId));
        OpenWith({{.itemId = Settings().attendanceId, .quantity = 1}});
        Take(0);
        EXPECT_TRUE(Shows("Golden pass")) << "one";
        EXPECT_TRUE(Save().HasPaidPass());
        goOnTo(kApril);
        EXPECT_EQ(Save().HasPaidPass(), each.isGoldenInApril);
        goOnTo(kApril + 30 * kDay);
        EXPECT_FALSE(Save().HasPaidPass());
        // One press for the reward and one for the mailbox, so that the next round opens the
        // window afresh.
        PressBack();
        PressBack();
        Settle();
    }
}

TEST_F(UIWindowMailTest, TwoTapsOnASlowMailTakeItOnce) {
    const int64_t before = Save().GetGoldCount();
    OpenWith({{.itemId = kGold, .quantity = 100}});
    Server().FailOnce("RSMailOpenPacketBody", {.delay = 1});
    Take(0);
    // The first tap is still unanswered. The second must neither grant the gold again nor bring up
    // an error.
    Take(0);
    TickFor(1);
    EXPECT_EQ(Save().GetGoldCount(), before + 100);
    EXPECT_TRUE(Shown<UIRewardSinglePopUp>());
    EXPECT_FALSE(Shown<UIWindowDialogCommon>());
}

TEST_F(UIWindowMailTest, TwoHeartsTappedInHasteAreNotBothSpentOnOneGap) {
    // Leaves room for a single heart, 4 of 5. The first letter claims it while its answer is under
    // way, so the second has to stay in the list instead of being used up for nothing.
    Save().AddItem(kHeart, -1);
    OpenWith({{.itemId = kHeart, .quantity = 1}, {.itemId = kHeart, .quantity = 1}});
    Server().FailOnce("RSMailOpenPacketBody", {.delay = 1});
    Take(0);
    Take(1);
    TickFor(1);
    EXPECT_EQ(Save().GetTotalHeartCount(), 5);
    EXPECT_THAT(ListedItems(), ElementsAre(kHeart));
}

TEST_F(UIWindowMailTest, TakeAllLeavesHeartsAndTimedItems) {
    OpenWith({{.itemId = kGold, .quantity = 1},
              {.itemId = kHammer, .quantity = 1},
              {.itemId = kHeart, .quantity = 1},
              {.itemId = kEndlessHearts, .quantity = 1}});
    Tap(Window(), "take_all");
    Settle();
    ASSERT_TRUE(Shown<UIRewardTallPopUp>());
    // Hearts and timed items are left for the player to take at the right moment. The heart stays
    // even when tapped by itself, as there is no room for it, so the second attempt to take all
    // finds nothing to collect.
    EXPECT_THAT(ListedItems(), ElementsAre(kEndlessHearts, kHeart));

    Shown<UIRewardTallPopUp>()->Close();
    Settle();
    Take(1);
    EXPECT_EQ(ListedItems().size(), 2u) << "the hearts are full";
    Tap(Window(), "take_all");
    Settle();
    EXPECT_TRUE(Says(TextId::NothingToCollect));
}

TEST_F(UIWindowMailTest, TakeAllBringsTheMailsThatTheListHadNoRoomFor) {
    const int64_t before = Save().GetGoldCount();
    for (int i = 0; i < 600; ++i) Server().AddMail(Account().GetUserKey(), {.itemId = kGold, .quantity = 1});
    OpenWith({});
    Tap(Window(), "take_all");
    Settle();
    // Of 600 mails the first round takes 500, and the remaining 100 then fill the list. The badge
    // has to light up for them, and a second round takes the rest.
    EXPECT_EQ(ListedItems().size(), 100U);
    EXPECT_TRUE(MailBadge::IsShown());
    PressBack();
    Settle();
    Tap(Window(), "take_all");
    Settle();
    EXPECT_TRUE(ListedItems().empty());
    EXPECT_EQ(Save().GetGoldCount(), before + 600);
}

TEST_F(UIWindowMailTest, AMailThatExpiresInTheOpenWindowGivesNothing) {
    const int64_t before = Save().GetGoldCount();
    OpenWith({{.itemId = kGold, .quantity = 100, .expire = Now() + 5}, {.itemId = kStar, .quantity = 1}});
    // The gold ran out after 5 seconds, so its letter is still shown but no longer valid. Taking
    // all then removes it with a notice and leaves the star where it is.
    TickFor(6);
    Take(0);
    EXPECT_TRUE(Says(TextId::MailTooOld));

    Tap(Window(), "take_all");
    Settle();
    EXPECT_TRUE(Shown<UIWindowDialogCommon>());
    EXPECT_THAT(ListedItems(), ElementsAre(kStar));
    EXPECT_EQ(Save().GetGoldCount(), before);
}

TEST_F(UIWindowMailTest, OnlyAMailThatCameAfterTheLastVisitIsNews) {
    const auto isNewsIn = [this](int64_t seconds) {
        SetDate(Now() + seconds); // No tick runs, as while the device sleeps.
        LookForNewMails();
        TickFor(1);
        return MailBadge::IsShown();
    };
    // A second look soon after the last one asks nothing, as the check one second later shows. 61
    // seconds are long enough for it to ask again.
    constexpr int64_t kAWhile = 61;
    OpenWith({{.itemId = kGold, .quantity = 1}});
    PressBack();
    // What was seen last has to be in the save, or the old letter would count as news after a
    // restart.
    RestartSave();
    EXPECT_FALSE(isNewsIn(0));

    Server().AddMail(Account().GetUserKey(), {.itemId = kStar, .quantity = 1});
    EXPECT_FALSE(isNewsIn(1)) << "It has asked just now.";
    EXPECT_TRUE(isNewsIn(kAWhile));
    EXPECT_THAT(ListedItems(), ElementsAre(kGold)) << "The mailbox stays as it was last seen.";

    OpenWith({});
    EXPECT_THAT(ListedItems(), testing::UnorderedElementsAre(kGold, kStar));
    EXPECT_FALSE(isNewsIn(kAWhile));
    Server().AddMail(Account().GetUserKey(), {.itemId = kStar, .quantity = 1});
    EXPECT_TRUE(isNewsIn(-kDay)) << "A date that was set back hides nothing.";
}

TEST_F(UIWindowMailTest, ALookForNewMailsFailsInSilence) {
    Server().FailOnce("RSMailListPacketBody", {.kind = Fault::Kind::Cut});
    LookForNewMails();
    // Looks after every tick, because a window or a waiting sign that came and went would escape a
    // single check at the end.
    for (int tick = 0; tick < 300; ++tick) {
        Tick();
        ASSERT_TRUE(Windows().ShownWindows().empty() && !UIIndicator::IsIndicate());
    }
}

TEST_F(UIWindowMailTest, WhatOpensByItselfLeavesTheOpenWindowToo) {
    OpenWith({{.itemId = kQuietMonth, .quantity = 1, .paidQty = 1, .arrived = 2},
              {.itemId = kGold, .quantity = 100, .arrived = 1}});
    LookForNewMails();
    TickFor(2);
    EXPECT_TRUE(Save().IsUseAdRemovePeriod());
    // The save's list and the rows of the open window are checked separately, since the first
    // could lose the letter while the window still showed it.
    EXPECT_THAT(ListedItems(), ElementsAre(kGold));
    EXPECT_EQ(PartOf(Window(), "letters").Get<UIListView>().GetItemCount(), 1);
}

TEST_F(UIWindowMailTest, APackageTurnsIntoItsContents) {
    OpenWith({{.itemId = kCocoaFlask, .quantity = 2}});
    // Two packages become six cocoas, three from each. They come as a letter of their own, which
    // the second tap takes, and the package itself never enters the inventory.
    Take(0);
    EXPECT_TRUE(Shows("Warm cocoa x6"));
    EXPECT_TRUE(MailBadge::IsShown()) << "It is a letter that the player hasn't taken.";
    Take(0);
    EXPECT_FALSE(MailBadge::IsShown());
    EXPECT_EQ(Save().GetItemCount(kCocoaFlask), 0);
}

TEST_F(UIWindowMailTest, WhatTheServerKeepsClosedIsGrantedToNeither) {
    // The client still knows these two items but the server doesn't, so the server leaves their
    // mails closed. The gold in the same request must be granted all the same.
    std::erase_if(Server().Content().items, [](const ItemTable& row) { return row.index == kHammersTwin; });
    std::erase_if(Server().Content().items, [](const ItemTable& row) { return row.index == kStrawHat; });
    OpenWith({{.itemId = kGold, .quantity = 100},
              {.itemId = kStrawHat, .quantity = 1},
              {.itemId = kHammersTwin, .quantity = 2}});
    const int64_t gold = Save().GetGoldCount();
    const int64_t hammers = Save().GetItemCount(kHammer);
    RequestMailOpen(Save().GetMailList(), {});
    Settle();
    EXPECT_EQ(Save().GetGoldCount(), gold + 100);
    EXPECT_EQ(Save().GetItemCount(kHammer), hammers);
    EXPECT_EQ(Save().GetItemCount(kStrawHat), 0);
    EXPECT_THAT(ListedItems(), testing::UnorderedElementsAre(kStrawHat, kHammersTwin));

    // Uploads the save to make sure that the refused items don't reach the server this way. An
    // item without a row reads as 0 from the map.
    SaveSync::RequestUploadChangedCache();
    Settle();
    const auto tabs = Server().TabsOf(LoginState::Current().userKey);
    std::map<int, int64_t> stored;
    for (const ItemApiData& item : tabs->item.items) stored[item.itemId] = item.quantity;
    EXPECT_EQ(stored[kHammer], hammers);
    EXPECT_EQ(stored[kStrawHat], 0);
}

TEST_F(UIWindowMailTest, TheServerIsSentJustWhatTheSaveGains) {
    Save().AddItem(kStrawHat, 1);
    Save().AddItem(kHeart, -1);
    OpenWith({{.itemId = kGold, .quantity = 100, .paidQty = 30},
              {.itemId = kStrawHat, .quantity = 1},
              {.itemId = kDiamond, .quantity = 50, .paidQty = 50},
              {.itemId = kHeart, .quantity = 3},
              {.itemId = kStar, .quantity = 2},
              {.itemId = kHammer, .quantity = 1},
              {.itemId = kHammersTwin, .quantity = 2},
              {.itemId = kEndlessHearts, .quantity = 2},
              {.itemId = 777777, .quantity = 1}});
    // A copy, as the cache itself changes when the mails are opened.
    const InventoryCache before = Save().GameCache().inventoryCache;
    const int64_t hammers = Save().GetItemCount(kHammer);
    RequestMailOpen(Save().GetMailList(), {});
    Settle();

    // Of the 100 gold 30 count as paid. The diamonds rise by 60, of which the mail itself brings
    // 50, all paid, while the count of straw hats stays at 1.
    EXPECT_EQ(Save().GetCopyGoldData(), (GoldTabData{before.gold.gold + 100, 30, 30, 0}));
    EXPECT_EQ(Save().GetCopyDiamondData(), (DiaTabData{before.diamond.diamond + 60, 50, 50, 0}));
    // One hammer and two of its twin make three. Two endless hearts last 3,600 seconds, so 1,800
    // each, and a second of tolerance allows for the clock. The item that isn't known stays in the
    // list without being logged as a failure.
    EXPECT_EQ(Save().GetItemCount(kHammer), hammers + 3);
    EXPECT_EQ(Save().GetItemCount(kStrawHat), 1);
    EXPECT_NEAR(Save().GetHeartPeriodTime(), Now() + 3600, 1);
    EXPECT_THAT(ListedItems(), ElementsAre(777777));
    EXPECT_TRUE(Save().LogsCache().mailfailLogs.empty());

    // No upload is asked for here, unlike in the test before. Of three hearts only one fitted, so
    // the server also has 5. The items need only be among those stored, since the player owns
    // others too.
    const AllTabs stored = *Server().TabsOf(LoginState::Current().userKey);
    EXPECT_EQ(stored.gold, Save().GetCopyGoldData());
    EXPECT_EQ(stored.diamond, Save().GetCopyDiamondData());
    EXPECT_EQ(stored.heart.heart, 5);
    EXPECT_EQ(stored.star.star, before.pice.star + 2);
    EXPECT_THAT(stored.item.items,
                testing::IsSupersetOf({*Save().GetCopyItems(kHammer), *Save().GetCopyItems(kEndlessHearts)}));
}

} // namespace
} // namespace game
