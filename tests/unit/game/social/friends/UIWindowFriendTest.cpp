/*
 * Plays the friend window as a user would, with taps and keys, against neighbours who act through
 * connections of their own. What a neighbour does reaches the server first, so the game sees it
 * only after it has asked: on opening the window, by Synchronization, by a direct request or by
 * LookForFriendNews. Hence the pattern of acting, letting time pass with TickFor or Settle, and
 * then checking both the screen and FriendManager. Several tests move the clock or the time zone,
 * because hearts are counted by days.
 */
#include "game/social/friends/UIWindowFriend.h"

#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "game/net/requests/UserRequests.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/UserBodies.h"
#include "game/save/Settings.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendNews.h"
#include "game/social/friends/FriendRequests.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// A game whose neighbours are players on the wire.
class UIWindowFriendTest : public AccountTest {
protected:
    // ASSERT_EQ would return from the function, which a constructor doesn't allow, so a failed
    // login is only recorded here.
    UIWindowFriendTest() { EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS); }

    // The device is named after the player, so Otto and Tilly log in from different devices. The
    // name is set by a request of its own after the login, and the lists and the search go by it.
    WirePlayer Neighbour(const std::string& name) {
        WirePlayer player(name + "-device");
        player.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        player.LogIn();
        EXPECT_EQ(player.Ask<RSUserNameChangePacketBody>(RQBUserNameChangePacketBody{name}).code, ResponseError::NONE);
        return player;
    }
    // The request carries the player's own key, so the player must be logged in by now. A failed
    // ASSERT_EQ leaves this helper only, and the test goes on.
    void IsInvitedBy(WirePlayer& player) {
        const RQFriendRequestPacketBody request{std::to_string(LoginState::Current().userKey), "0"};
        ASSERT_EQ(player.Ask<RSFriendRequestPacketBody>(request).code, ResponseError::NONE);
    }

    static UIWindowFriend& Window() { return *Shown<UIWindowFriend>(); }
    static FriendManager& Friends() { return *FriendManager::Instance(); }

    void OpenWindow() {
        UIUtils::CreateFriendUI();
        ASSERT_TRUE(TickUntil([] { return Shown<UIWindowFriend>() != nullptr; }));
        Settle();
    }
    // The row is looked up afresh for each tap, since an earlier tap may have changed the list.
    // The page has to be open already, as the tap goes to the row's place on the screen. The wait
    // afterwards leaves time for the answer.
    void TapIn(std::string_view page, int row, std::string_view part, float secondsAfter = 0.7f) {
        const SceneObject& list = *PartOf(Window(), page).FindChild("list", Depth::Children);
        SceneObject& shown = *list.Get<UIListView>().GetItemObject(row);
        player::Tap(ScreenPointOf(*shown.FindChild(part, Depth::Children)));
        TickFor(secondsAfter);
    }
};

TEST_F(UIWindowFriendTest, AnInvitationLeadsToHeartsBothWays) {
    WirePlayer otto = Neighbour("Otto");
    IsInvitedBy(otto);
    // The total is read after two hearts have gone, so the check at the end expects one more than
    // this lowered number.
    Save().AddItem(GoodsType::Heart, -2);
    const int hearts = Save().GetTotalHeartCount();
    OpenWindow();
    EXPECT_TRUE(Friends().IsExistNew());

    Tap(Window(), "invitations");
    Settle();
    TapIn("invitations_page", 0, "accept");
    Tap(Window(), "friends");
    Settle();
    EXPECT_TRUE(Shows("Otto"));
    TapIn("friends_page", 0, "send");
    EXPECT_TRUE(Friends().IsSendedToFriend(otto.envelope.userKey));
    EXPECT_EQ(Save().GetHeartSendCount(), 1);
    // Today's heart has been sent already, so the second tap merely brings up a message.
    TapIn("friends_page", 0, "send");
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::HasTodaysHeart)));

    const RQBFriendHeartSendPacketBody heart{std::to_string(LoginState::Current().userKey)};
    ASSERT_EQ(otto.Ask<RSBFriendHeartSendPacketBody>(heart).code, ResponseError::NONE);
    // Otto's heart is known to the server alone until the window asks again.
    Window().Synchronization();
    TickFor(1);
    EXPECT_TRUE(Friends().IsNewHeartFriend(otto.envelope.userKey));
    TapIn("friends_page", 0, "take");
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts + 1);
    EXPECT_FALSE(Friends().IsCanClaimFromFriend(otto.envelope.userKey));
}

TEST_F(UIWindowFriendTest, AnInvitationIsNewsInTheLobbyUntilItHasBeenSeen) {
    Save().SetFinalStage(Settings().friendStart);
    WirePlayer otto = Neighbour("Otto");
    // Moves the date on in one step, looks for news and gives the answer a second to arrive. The
    // look itself may be skipped if the last one was too recent: after 1 second it is, after 601
    // it isn't.
    const auto isNewsIn = [this](int64_t seconds) {
        SetDate(Now() + seconds); // No tick runs, as while the device sleeps.
        LookForFriendNews();
        TickFor(1);
        return Friends().IsExistNew();
    };
    constexpr int64_t kAWhile = 601;
    EXPECT_FALSE(isNewsIn(0));
    IsInvitedBy(otto);
    EXPECT_FALSE(isNewsIn(1)) << "It has asked just now.";
    EXPECT_TRUE(isNewsIn(kAWhile));

    OpenWindow();
    Tap(Window(), "invitations");
    Settle();
    EXPECT_TRUE(Shows("Otto"));
    PressBack();
    // The invitation is still unanswered, but having been on the screen it no longer counts as
    // news.
    EXPECT_FALSE(isNewsIn(kAWhile));

    OpenWindow();
    Tap(Window(), "invitations");
    Settle();
    TapIn("invitations_page", 0, "accept");
    PressBack();
    // Otto is a new friend by the player's own doing, which is no news either.
    EXPECT_FALSE(isNewsIn(kAWhile));
    // The save and the manager start over, so what the player has seen must outlive the manager's
    // memory.
    RestartSave();
    Friends().Initialize();
    EXPECT_FALSE(isNewsIn(kAWhile)) << "after a restart";
}

TEST_F(UIWindowFriendTest, APhoneThatSleepsOverMidnightCanSendHeartsAgain) {
    WirePlayer otto = Neighbour("Otto");
    IsInvitedBy(otto);
    // The invitation is fetched before it is approved, and both answers get 0.7 seconds to arrive
    // before the window opens.
    RequestFriendAll({});
    RequestFriendApprove(otto.envelope.userKey, true, {});
    TickFor(0.7f);
    OpenWindow();
    for (int day = 0; day < 2; ++day) {
        TapIn("friends_page", 0, "send");
        EXPECT_TRUE(Friends().IsSendedToFriend(otto.envelope.userKey));
        // The window stays open while 24 hours pass over one midnight, and the same button has to
        // send again in the second round.
        Clock::Get().PretendSleep(24 * 60 * 60);
        TickFor(1);
    }
}

TEST_F(UIWindowFriendTest, WhoBeganInWinterHasTheServersDaysInSummer) {
    // Sleeps until the given date and then sets the offset that the device reports. With Now() as
    // the date no time passes, and the offset alone changes.
    const auto goTo = [](int64_t date, const char* utcOffset) {
        Clock::Get().PretendSleep(date - Now());
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", utcOffset));
    };
    ASSERT_TRUE(Device::Get().Override("timeZone", "Europe/Berlin"));
    goTo(Now(), "3600");
    ASSERT_TRUE(Save().SetTimeZone("Europe/Berlin"));
    RequestUserTimeZone("Europe/Berlin", {});
    WirePlayer otto = Neighbour("Otto");
    IsInvitedBy(otto);
    RequestFriendAll({});
    RequestFriendApprove(otto.envelope.userKey, true, {});
    TickFor(0.7f);

    // In Berlin's summer, two hours ahead of UTC, this is 0:00. By the winter offset of 3600
    // seconds the day would begin an hour later, at 23:00 UTC.
    const int64_t midnight = kStartTime + 120 * kDay + 12 * 3600; // 29 June, 22:00 UTC.
    goTo(midnight - 3600, "7200");
    OpenWindow();
    TapIn("friends_page", 0, "send");
    const RQBFriendHeartSendPacketBody heart{std::to_string(LoginState::Current().userKey)};
    ASSERT_EQ(otto.Ask<RSBFriendHeartSendPacketBody>(heart).code, ResponseError::NONE);
    Window().Synchronization();
    TickFor(1);
    EXPECT_TRUE(Friends().IsSendedToFriend(otto.envelope.userKey));
    EXPECT_TRUE(Friends().IsCanClaimFromFriend(otto.envelope.userKey));

    // At 0:01 in summer time a new day has begun: yesterday's heart from Otto can still be taken,
    // and the player may send another.
    goTo(midnight + 60, "7200");
    TickFor(1);
    EXPECT_TRUE(Friends().IsCanClaimFromFriend(otto.envelope.userKey)) << "it can be taken for one more day";
    TapIn("friends_page", 0, "send");
    EXPECT_TRUE(Friends().IsSendedToFriend(otto.envelope.userKey));
}

TEST_F(UIWindowFriendTest, AfterAJourneyWestADatesHeartThatWasSentIsNotOfferedAgain) {
    Clock::Get().PretendSleep(18 * 3600); // 4:00, and in Honolulu 18:00 of the day before.
    TickFor(3);
    WirePlayer otto = Neighbour("Otto");
    IsInvitedBy(otto);
    RequestFriendAll({});
    RequestFriendApprove(otto.envelope.userKey, true, {});
    TickFor(0.7f);
    // The heart is sent at 4:00 by the old zone, so it bears a date that Honolulu reaches only six
    // hours later.
    RequestFriendHeartSend(otto.envelope.userKey, {});
    TickFor(1);
    ASSERT_TRUE(Device::Get().Override("timeZone", "Pacific/Honolulu"));
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "-36000"));
    ASSERT_TRUE(Save().SetTimeZone("Pacific/Honolulu"));

    // The sleeps add up from 18:00 in Honolulu: 19:00, then 1:00 and 23:00 of the date on which
    // the heart was sent, then 1:00 of the date after. Only the last one frees the heart. Going by
    // Honolulu's midnight alone would have freed it at the second step.
    for (const auto& [hours, isSent] : {std::pair(1, true), {6, true}, {22, true}, {2, false}}) {
        Clock::Get().PretendSleep(hours * 3600);
        Save().ExpireDataRefresh();
        EXPECT_EQ(Friends().IsSendedToFriend(otto.envelope.userKey), isSent);
        EXPECT_EQ(Save().GetHeartSendCount(), isSent ? 1 : 0);
    }
}

TEST_F(UIWindowFriendTest, WhoeverHasInvitedThePlayerMeanwhileIsAFriendOnceAsked) {
    WirePlayer otto = Neighbour("Otto");
    OpenWindow();
    Tap(Window(), "add");
    Settle();
    // The add page was filled before this invitation came, so it still offers Otto as somebody to
    // ask. Asking him then meets his invitation and makes the two friends at once.
    IsInvitedBy(otto);
    TapIn("add_page", 0, "ask");
    Tap(Window(), "friends");
    TickFor(1);
    EXPECT_TRUE(Shows("Otto"));
}

TEST_F(UIWindowFriendTest, QuickTapsReachEachFriend) {
    WirePlayer otto = Neighbour("Otto");
    WirePlayer tilly = Neighbour("Tilly");
    for (WirePlayer* player : {&otto, &tilly}) IsInvitedBy(*player);
    OpenWindow();
    // Both taps go to row 0, 0.35 seconds apart instead of the usual 0.7. They reach two different
    // people only if whoever has been dealt with has left that row by then, so the counts of 2
    // below would show a tap that was lost or went to the same friend.
    const auto tapTwice = [&](std::string_view page, std::string_view part) {
        for (int tap = 0; tap < 2; ++tap) TapIn(page, 0, part, 0.35f);
        TickFor(0.5f);
    };
    Tap(Window(), "invitations");
    Settle();
    tapTwice("invitations_page", "accept");
    EXPECT_EQ(Friends().FriendCnt(), 2);
    Tap(Window(), "friends");
    Settle();
    tapTwice("friends_page", "send");
    EXPECT_EQ(Save().GetHeartSendCount(), 2);
}

TEST_F(UIWindowFriendTest, ThoseTickedAreRemovedHoweverTheListIsSorted) {
    WirePlayer otto = Neighbour("Otto");
    WirePlayer tilly = Neighbour("Tilly");
    for (WirePlayer* player : {&otto, &tilly}) {
        IsInvitedBy(*player);
        RequestFriendAll({});
        RequestFriendApprove(player->envelope.userKey, true, {});
        TickFor(0.7f);
    }
    OpenWindow();
    Tap(Window(), "manage");
    Settle();
    Window().Tick(tilly.envelope.userKey);
    // Changes the order of the list after Tilly has been ticked. The tick belongs to her key, so
    // whoever stands in her former row now must not be removed in her place.
    Friends().SetHeartSend(Friends().ListFriend().front().friendKey);
    Tap(Window(), "remove");
    Settle();
    Tap(*Shown<UIWindowDialogCommon>(), "confirm");
    TickFor(1);
    EXPECT_TRUE(Friends().IsMyFriend(otto.envelope.userKey));
    EXPECT_FALSE(Friends().IsMyFriend(tilly.envelope.userKey));
    // Leaves the managing of the list, and the window itself stays open.
    PressBack();
    Settle();
    EXPECT_TRUE(Shown<UIWindowFriend>()) << "the back key leads back to the list first";
}

TEST_F(UIWindowFriendTest, ANameOfTwoWordsIsFoundAsItIsTyped) {
    const WirePlayer ann = Neighbour("Ann Lee");
    OpenWindow();
    Tap(Window(), "add");
    Settle();
    Tap(Window(), "name_field");
    // The name arrives in pieces, with the wide space U+3000 in the middle and a plain one at the
    // end. The search has to take the wide space for an ordinary one and ignore the last, or "Ann
    // Lee" wouldn't be found.
    for (const char* typed : {"Ann", "\u3000", "Lee", " "}) player::Do({.kind = InputEvent::Kind::Text, .text = typed});
    player::Do({.kind = InputEvent::Kind::Key, .key = Key::Enter});
    TickFor(0.7f);
    EXPECT_TRUE(PartOf(Window(), "found").IsActive());
}

TEST_F(UIWindowFriendTest, TheSearchOffersOthersButNeitherOneselfNorNobody) {
    WirePlayer otto = Neighbour("Otto");
    OpenWindow();
    Tap(Window(), "add");
    Settle();
    // Tells whether the search has left a player on display, which stays false for a refusal of
    // whatever kind.
    const auto find = [&](std::string_view name) {
        PartOf(Window(), "name_field").Get<TextField>().SetText(name);
        Tap(Window(), "search");
        TickFor(0.7f);
        return PartOf(Window(), "found").IsActive();
    };
    EXPECT_FALSE(find("Nobody"));
    EXPECT_FALSE(find(Save().GetUserName()));
    // Written in small letters, the name still finds Otto.
    ASSERT_TRUE(find("otto"));
    player::Tap(ScreenPointOf(*PartOf(Window(), "found").FindChild("ask", Depth::Children)));
    TickFor(0.7f);
    EXPECT_TRUE(Friends().IsRequestedFriend(otto.envelope.userKey));
    EXPECT_FALSE(PartOf(Window(), "found").FindChild("ask", Depth::Children)->Get<Button>().IsInteractable());
    Tap(Window(), "refresh");
    EXPECT_FALSE(PartOf(Window(), "found").IsActive()) << "suggestions take its place";

    // Makes Otto a friend in the game alone, without telling the server. The search then has to
    // refuse him with a message that differs from the one for a name nobody has.
    Friends().SetAddFriend({.friendKey = otto.envelope.userKey, .name = "Otto"});
    EXPECT_FALSE(find("Otto"));
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::AlreadyYourFriend)));
    EXPECT_FALSE(find("Nobody"));
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::PlayerNotFound)));
}

} // namespace
} // namespace game
