/*
 * Tests the quest window and the claims behind it, above all when the day or month changes.
 * Progress is reported to QuestManager, and rewards are collected by taps or by MissionRewardMsg
 * with quest ids. Device date, time zone, server time and login state are set separately, because
 * together they decide which day's quests and which month's medals count. ExpireDataRefresh
 * applies a change of these to the save.
 */
#include "game/events/quests/UIWindowQuest.h"

#include "engine/device/Device.h"
#include "game/events/quests/MissionReward.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/EventTest.h"

namespace game {
namespace {

class UIWindowQuestTest : public EventTest {
protected:
    // Empties the quest cache and has the refresh fill it, so each test starts with the day's
    // quests untouched, except for the visit, which is already done.
    UIWindowQuestTest() {
        Save().GameCache().questCache = {};
        Save().ExpireDataRefresh();
    }

    static QuestManager& Quests() { return *QuestManager::Instance(); }
    UIWindowQuest& Open() {
        auto* window = Windows().OpenModalWindow<UIWindowQuest>();
        Settle();
        return *window;
    }
    // Gold, stars and diamonds, in the order in which the tests unpack them.
    static std::tuple<int64_t, int64_t, int64_t> Purse() {
        return {Save().GetGoldCount(), Save().GetItemCount(GoodsType::Star), Save().GetDiamondCount()};
    }
    // Session and server time are set before the refresh, so that it judges the medals' month by
    // them. The count is read only afterwards.
    static int64_t MedalsAfterLogin() {
        LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
        TimeManager::Instance()->SetRealServerTime(Now());
        Save().ExpireDataRefresh();
        return Save().GetItemCount(Settings().playpassTicket);
    }
};

TEST_F(UIWindowQuestTest, OneIsTakenByItsButtonAndOutlivesACrash) {
    const int64_t gold = Save().GetGoldCount();
    UIWindowQuest& window = Open();
    Tap(window, "0/done/take");
    // The second tap finds the reward already taken and must not pay another 50.
    Tap(window, "0/done/take");
    EXPECT_EQ(Save().GetGoldCount(), gold + 50) << "for the visit";

    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), gold + 50);
    EXPECT_FALSE(Send(MissionRewardMsg{{101}}));
}

TEST_F(UIWindowQuestTest, TakeAllLeavesOutWhatMustBeWatchedAndSaysWhenThereIsNothing) {
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 3);
    // Finishes the quest that asks for an advertisement. The diamonds must stay as they are, since
    // take_all passes it over.
    Quests().UpdateQuest(QuestSubType::DestroyBomb, 10);
    const auto [gold, stars, diamonds] = Purse();
    UIWindowQuest& window = Open();
    Tap(window, "take_all");
    Settle();
    EXPECT_EQ(Purse(), std::tuple(gold + 50, stars + 2, diamonds));
    EXPECT_FALSE(Quests().QuestChageReward(101));
    EXPECT_FALSE(Quests().IsFindDoneQuest()) << "The advertisement's is no news.";
    EXPECT_FALSE(PartOf(window, "take_all").IsActive());
    PressBack();
    Settle();
    // Only the advertisement's quest is left, so there is nothing to collect and the window says
    // so.
    Tap(window, "take_all");
    Settle();
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NothingToCollect)));
}

TEST_F(UIWindowQuestTest, AfterAJourneyToTheNextDateItsQuestsComeWithTheLastReward) {
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 3);
    // 50400 seconds are 14 hours, the offset of Kiritimati. Device and save change zone together,
    // so the date moves on although no time has passed.
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "50400"));
    ASSERT_TRUE(Save().SetTimeZone("Pacific/Kiritimati"));
    Save().ExpireDataRefresh();
    const auto [gold, stars, diamonds] = Purse();
    Tap(Open(), "take_all");
    Settle();
    // The finished quests of the old date are still paid after the refresh; only then do the new
    // ones replace them.
    EXPECT_EQ(Purse(), std::tuple(gold + 50, stars + 2, diamonds));
    EXPECT_FALSE(Shows("3/3"));
    EXPECT_TRUE(Quests().IsFindDoneQuest()) << "the visit counts for the new day too";
}

TEST_F(UIWindowQuestTest, TheirMedalsAreOfTheMonthThatHasBegunByTheServersClock) {
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "-28800"));
    ASSERT_TRUE(Save().SetTimeZone("America/Los_Angeles"));
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
    TimeManager::Instance()->SetRealServerTime(Now());
    Save().ExpireDataRefresh();
    // Stops one minute before the month turns for the server. The quest is finished in the old
    // month and claimed in the new one.
    Skip(31 * kDay - 10 * 60 * 60 - 60);
    Quests().UpdateQuest(QuestSubType::GetItem, 300, 10);
    // The minute that begins the server's month; eight hours behind, the local date is still in
    // the old one.
    SetDate(Now() + 60); // There it's the afternoon.
    TimeManager::Instance()->SetRealServerTime(Now());
    Tick();
    EXPECT_TRUE(Send(MissionRewardMsg{{501}}));
    EXPECT_EQ(Save().GetItemCount(Settings().playpassTicket), 2);
}

TEST_F(UIWindowQuestTest, MedalsThatCameWithoutASessionInANewMonthOutlastTheLogin) {
    MedalsAfterLogin();
    // These belong to the first month and must be gone by the end.
    Save().AddPlayPassTicketItem(17);
    LoginState::Set({});
    // Each round earns 2 medals in a new month and reloads the save without a session. Of 17 + 2 +
    // 2 only the last 2 are left at login.
    for (const int days : {31, 30}) { // April's are over in May.
        Skip(days * kDay);
        Quests().UpdateQuest(QuestSubType::GetItem, 300, 10);
        EXPECT_TRUE(Send(MissionRewardMsg{{501}}));
        RestartSave();
    }
    EXPECT_EQ(MedalsAfterLogin(), 2);
}

TEST_F(UIWindowQuestTest, MedalsThatCameOnAWrongDateCountForOneMonth) {
    MedalsAfterLogin();
    LoginState::Set({});
    TimeManager::Instance()->SetRealServerTime(0); // As after a start without a connection.
    const int64_t march = Now();
    // With no server time the device's wrong date is all there is to go by, so the medals are
    // earned in a month that hasn't come yet.
    SetDate(march + 31 * kDay);
    Quests().UpdateQuest(QuestSubType::GetItem, 300, 10);
    EXPECT_TRUE(Send(MissionRewardMsg{{501}}));
    SetDate(march);
    // They count for March, the month the login finds. When the next month really comes they are
    // used up and don't count a second time.
    EXPECT_EQ(MedalsAfterLogin(), 2);
    SetDate(march + 31 * kDay);
    EXPECT_EQ(MedalsAfterLogin(), 0);
}

TEST_F(UIWindowQuestTest, AtMidnightTheOpenWindowShowsTheNewQuests) {
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 3);
    UIWindowQuest& window = Open();
    EXPECT_TRUE(Shows("3/3"));
    Skip(kDay);
    UIEvent::Invoke<EventLobbyAllBadge>();
    // The new quests must appear in the window that is already open, without closing it.
    Tick();
    EXPECT_FALSE(Shows("3/3"));
    EXPECT_FALSE(window.IsClose());
    // Finished yesterday but not collected, so it can't be claimed today.
    EXPECT_FALSE(Send(MissionRewardMsg{{201}}));
}

} // namespace
} // namespace game
