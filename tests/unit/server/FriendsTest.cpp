/*
 * Lets players invite, accept, send hearts and leave through requests to a test server, and checks
 * the codes and the lists that each side then sees. Friendship has to exist before a heart can be
 * sent, and a heart has to be sent before it can be taken. Limits are changed in the server's
 * Content() before the requests that meet them. Days are made to pass by moving `now`, and they
 * count by the player's time zone.
 */
#include "game/protocol/ChallengeBodies.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/UserBodies.h"
#include "server/Neighbours.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::ElementsAre;

class ServerFriendsTest : public ServerTest {
protected:
    static int64_t KeyOf(const WirePlayer& player) { return player.envelope.userKey; }
    // The lists are asked for anew at each call, so a result held from earlier does not show later
    // changes.
    static RSFriendAllPacketBody ListsOf(WirePlayer& player) {
        return player.Ask<RSFriendAllPacketBody>(RQFriendAllPacketBody()).body;
    }
    static std::vector<int64_t> KeysIn(const std::vector<FriendData>& list) {
        std::vector<int64_t> keys;
        for (const FriendData& each : list) keys.push_back(each.friendKey);
        return keys;
    }
    // The second text is the id in the social network, with "0" for none. Tests that invite by
    // that id send "0" as the key instead.
    static ResponseError Invite(WirePlayer& player, int64_t whom) {
        return player.Ask<RSFriendRequestPacketBody>(RQFriendRequestPacketBody{std::to_string(whom), "0"}).code;
    }
    // `approve` is 1 to accept and 0 to decline.
    static ResponseError Reply(WirePlayer& player, int64_t whom, int16_t approve) {
        return player.Ask<RSBFriendApprovePacketBody>(RQBFriendApprovePacketBody{std::to_string(whom), approve}).code;
    }
    static ResponseError SendHeart(WirePlayer& player, int64_t whom) {
        return player.Ask<RSBFriendHeartSendPacketBody>(RQBFriendHeartSendPacketBody{std::to_string(whom)}).code;
    }
    // `hearts` is the number the player will have afterwards, not the number taken. When the
    // request is refused, it is not stored.
    static ResponseError TakeHeart(WirePlayer& player, int64_t from, int hearts) {
        const RQFriendHeartReceivePacketBody request{.friendKey = std::to_string(from),
                                                     .heart = HeartTabData{.heart = hearts}};
        return player.Ask<RSFriendHeartReceivePacketBody>(request).code;
    }
    // A failed ASSERT ends just this helper and not the test that called it, and it can be used
    // here only because the function returns void.
    void Befriend(WirePlayer& a, WirePlayer& b) {
        ASSERT_EQ(Invite(a, KeyOf(b)), NONE);
        ASSERT_EQ(Reply(b, KeyOf(a), 1), NONE);
    }

    // Logged in while the fixture is constructed, after ServerTest's constructor and before SetUp,
    // so Bob is there in each test.
    WirePlayer bob = LoggedIn("bob-device");
};

TEST_F(ServerFriendsTest, AnInvitationIsAnsweredOnceAndMakesBothFriends) {
    EXPECT_EQ(Invite(ann, KeyOf(ann)), FRIEND_CANT_ADD_ME);
    EXPECT_EQ(Invite(ann, 424242), USER_NOT_FOUND);
    ASSERT_EQ(Invite(ann, KeyOf(bob)), NONE);
    // An invitation that still waits for its reply already counts as ALREADY_FRIEND.
    EXPECT_EQ(Invite(ann, KeyOf(bob)), ALREADY_FRIEND);
    EXPECT_THAT(KeysIn(ListsOf(ann).requests), ElementsAre(KeyOf(bob)));
    EXPECT_THAT(KeysIn(ListsOf(bob).receives), ElementsAre(KeyOf(ann)));

    ASSERT_EQ(Reply(bob, KeyOf(ann), 0), NONE);
    EXPECT_EQ(Reply(bob, KeyOf(ann), 1), USER_NOT_FOUND) << "it is gone";
    ASSERT_EQ(Invite(ann, KeyOf(bob)), NONE);
    ASSERT_EQ(Invite(bob, KeyOf(ann)), NONE) << "who invites each other agrees";
    EXPECT_THAT(KeysIn(ListsOf(ann).friends), ElementsAre(KeyOf(bob)));
    EXPECT_THAT(KeysIn(ListsOf(bob).friends), ElementsAre(KeyOf(ann)));
    EXPECT_TRUE(ListsOf(bob).receives.empty());

    // Bob is the 1000th name. With 1001 names the whole request is refused; with the last one
    // dropped he is found behind 999 names that are no keys, and these do no harm.
    std::vector<std::string> leaving(1001, "x");
    leaving[999] = std::to_string(KeyOf(bob));
    EXPECT_EQ(ann.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{leaving}).code, NOT_ALLOWED_ACCESS);
    leaving.pop_back();
    ASSERT_EQ(ann.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{leaving}).code, NONE);
    EXPECT_TRUE(ListsOf(bob).friends.empty());
    EXPECT_EQ(ann.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{{std::to_string(KeyOf(bob))}}).code,
              NO_FRIEND_REQUEST);
}

TEST_F(ServerFriendsTest, TheSocialNetworksFriendsAreKnownByTheirIdsThere) {
    // The token is signed with the server's own key, so that the link is accepted without asking
    // the real network.
    const RQBAccountLinkPacket link{
        .link = 2, .token = StandInToken(LoginType::Facebook, "77", server->Content().signingKey), .uid = "77"};
    ASSERT_EQ(bob.Ask<RSBAccountLinkPacketBody>(link).code, NONE);
    ASSERT_EQ(ann.Ask<RSFriendRequestPacketBody>(RQFriendRequestPacketBody{"0", "77"}).code, NONE);
    EXPECT_EQ(ListsOf(ann).requests.at(0).facebook, 77);
    ASSERT_EQ(Reply(bob, KeyOf(ann), 1), NONE);
    EXPECT_EQ(ListsOf(ann).friends.at(0).facebook, 77);
}

TEST_F(ServerFriendsTest, TheLastPlaceGoesToOneOfTwo) {
    // Both invitations are sent while Ann has room, so the limit must be checked again when she
    // replies. Once she is full, she cannot invite anybody either.
    server->Content().contents.friendMax = 1;
    WirePlayer cleo = LoggedIn("cleo-device");
    ASSERT_EQ(Invite(bob, KeyOf(ann)), NONE);
    ASSERT_EQ(Invite(cleo, KeyOf(ann)), NONE);
    EXPECT_EQ(Reply(ann, KeyOf(bob), 1), NONE);
    EXPECT_EQ(Reply(ann, KeyOf(cleo), 1), FRIEND_FULL_ME);
    EXPECT_EQ(Invite(ann, KeyOf(cleo)), FRIEND_FULL_ME);
}

TEST_F(ServerFriendsTest, PlayersWithoutAnIdInTheSocialNetworkTakeTheGamesPlaces) {
    server->Content().contents.friendMax = 1;
    const RQBAccountLinkPacket link{
        .link = 2, .token = StandInToken(LoginType::Facebook, "77", server->Content().signingKey), .uid = "77"};
    ASSERT_EQ(ann.Ask<RSBAccountLinkPacketBody>(link).code, NONE);
    WirePlayer cleo = LoggedIn("cleo-device");
    // Both find Ann by her id in the network but have none there themselves, so they count towards
    // `friendMax` and the second is refused.
    for (WirePlayer* player : {&bob, &cleo})
        ASSERT_EQ(player->Ask<RSFriendRequestPacketBody>(RQFriendRequestPacketBody{"0", "77"}).code, NONE);
    EXPECT_EQ(Reply(ann, KeyOf(bob), 1), NONE);
    EXPECT_EQ(Reply(ann, KeyOf(cleo), 1), FRIEND_FULL_ME);
}

TEST_F(ServerFriendsTest, NobodyPestersMoreThanAHundredAtATime) {
    constexpr int64_t kFirst = 200'000'000;
    constexpr int64_t kLast = kFirst + 100;
    // Cards alone are enough for a key to be invited. There are 101 of them, `kLast` included, and
    // the next loop stops before it, so the refused invitation is the 101st.
    for (int64_t key = kFirst; key <= kLast; ++key) server->Stored().WriteCard({.userKey = key});
    for (int64_t key = kFirst; key < kLast; ++key) ASSERT_EQ(Invite(ann, key), NONE);
    EXPECT_EQ(Invite(ann, kLast), TOO_MANY_INVITATIONS);
    ASSERT_EQ(Invite(bob, KeyOf(ann)), NONE);
    // This completes Bob's invitation instead of adding one that waits, so the limit does not
    // apply.
    EXPECT_EQ(Invite(ann, KeyOf(bob)), NONE) << "he has asked her";
    // After 14 days the old invitations no longer fill the hundred.
    now += 14 * kDay;
    EXPECT_EQ(Invite(ann, kLast), NONE);
}

TEST_F(ServerFriendsTest, ANewInvitationIsShownHoweverManyOlderOnesWait) {
    server->Content().contents.friendInviteReceiveMax = 2;
    std::vector<int64_t> inviters;
    for (const char* device : {"cleo-device", "dan-device", "eve-device"}) {
        WirePlayer inviter = LoggedIn(device);
        ASSERT_EQ(Invite(inviter, KeyOf(ann)), NONE);
        inviters.push_back(KeyOf(inviter));
        // A second between the invitations gives them a clear order, newest first.
        ++now;
    }
    EXPECT_THAT(KeysIn(ListsOf(ann).receives), ElementsAre(inviters[2], inviters[1]));
    // The limit of 2 hides the oldest invitation but does not drop it: as soon as one is declined,
    // it moves up.
    ASSERT_EQ(Reply(ann, inviters[1], 0), NONE);
    EXPECT_THAT(KeysIn(ListsOf(ann).receives), ElementsAre(inviters[2], inviters[0]));
}

TEST_F(ServerFriendsTest, EachFriendGetsOneHeartADayAndCanTakeItUntilTheNextIsOver) {
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_FRIEND_REQUEST);
    Befriend(ann, bob);
    ASSERT_EQ(SendHeart(ann, KeyOf(bob)), NONE);
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND);
    // Key 0 names no single friend. Bob is the only one and has had his heart, so nothing is left
    // to send; a day later the same request succeeds.
    EXPECT_EQ(SendHeart(ann, 0), NO_MORE_HEART_SEND);
    EXPECT_EQ(ListsOf(ann).hsCnt, 1);

    ASSERT_EQ(TakeHeart(bob, KeyOf(ann), 4), NONE);
    EXPECT_EQ(TabsOf(bob).heart.heart, 4);
    EXPECT_EQ(TakeHeart(bob, KeyOf(ann), 5), NO_FRIEND_HEART);
    EXPECT_EQ(TabsOf(bob).heart.heart, 4);

    ASSERT_EQ(ann.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{{std::to_string(KeyOf(bob))}}).code, NONE);
    Befriend(ann, bob);
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND) << "one a day, however often they become friends";

    now += kDay;
    EXPECT_EQ(ListsOf(ann).hsCnt, 0);
    ASSERT_EQ(SendHeart(ann, 0), NONE);
    // A heart can be taken on its own day and the next. Two days on it is gone, and the list shows
    // 0 as its time.
    now += 2 * kDay;
    EXPECT_EQ(ListsOf(bob).friends.at(0).received, 0);
    EXPECT_EQ(TakeHeart(bob, KeyOf(ann), 5), NO_FRIEND_HEART);
}

TEST_F(ServerFriendsTest, WhoPlaysInTheMorningGetsEachEveningsHeartOnce) {
    constexpr int64_t kHour = 3600;
    const int64_t summersEnd = 1'824'940'800; // 31 October 2027 in Berlin, at 2:00 by the clocks of summer.
    Befriend(ann, bob);
    for (WirePlayer* player : {&ann, &bob})
        ASSERT_EQ(player->Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{"Europe/Berlin"}).code, NONE);
    for (const int day : {-2, -1, 0, 1}) {
        SCOPED_TRACE(day);
        // Midnight in Berlin is two hours before that of UTC in summer and one hour before it in
        // winter. 31 October, day 0, still begins in summer time, so only day 1 takes the single
        // hour.
        const int64_t midnight = summersEnd + day * kDay - (day > 0 ? kHour : 2 * kHour);
        now = midnight - 10 * 60;
        ASSERT_EQ(SendHeart(ann, KeyOf(bob)), NONE);
        now = midnight + 8 * kHour;
        const int64_t come = ListsOf(bob).friends.at(0).received;
        // Sent at 23:50, the heart is shown with a time of the new day: 24 hours before the next
        // refresh. On 31 October, which has 25 hours, that is an hour after midnight.
        EXPECT_EQ(come, ListsOf(bob).hsRefresh - kDay) << "which games of all versions take for today's";
        EXPECT_EQ(TakeHeart(bob, KeyOf(ann), 5), NONE);
        EXPECT_EQ(TakeHeart(bob, KeyOf(ann), 5), NO_FRIEND_HEART);
    }
}

TEST_F(ServerFriendsTest, AHeartThatWasSentWhileTheClockRanAheadStopsNoOther) {
    Befriend(ann, bob);
    // The first heart is sent 30 days ahead, and then the clock goes back. What is noted for that
    // later day must not count as today's heart in the second round.
    for (const int ahead : {30, 0}) {
        now += ahead * kDay;
        EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NONE) << ahead;
        EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND) << ahead;
        now -= ahead * kDay;
    }
}

TEST_F(ServerFriendsTest, YesterdaysHeartAndTodaysAreBothTakenAlsoAfterALostAnswer) {
    const auto sendTwo = [this] {
        ASSERT_EQ(SendHeart(bob, KeyOf(ann)), NONE);
        now += kDay;
        ASSERT_EQ(SendHeart(bob, KeyOf(ann)), NONE);
    };
    Befriend(ann, bob);
    sendTwo();
    // Kept from before the lost answer and put back after the login, so that the upload shows how
    // far Ann's save really is.
    const int64_t savedId = ann.envelope.syncId;
    server->FailOnce("RSFriendHeartReceivePacketBody", {Kind::Lose});
    ASSERT_EQ(TakeHeart(ann, KeyOf(bob), 5), NO_ANSWER);
    LogIn(ann);
    ann.envelope.syncId = savedId;
    // The whole upload undoes the taking that she never heard of. Both hearts are there again, so
    // two can be taken and not just one.
    ASSERT_EQ(UploadAll(ann, 600), NONE);
    for (int heart = 0; heart < 2; ++heart) EXPECT_EQ(TakeHeart(ann, KeyOf(bob), 5), NONE);
    ASSERT_EQ(UploadGold(ann, 700), NONE);
    EXPECT_EQ(TakeHeart(ann, KeyOf(bob), 5), NO_FRIEND_HEART);

    // Bob has already sent a heart on this day, so the next pair needs a new one to begin with.
    now += kDay;
    sendTwo();
    ASSERT_EQ(bob.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{{std::to_string(KeyOf(ann))}}).code, NONE);
    Befriend(ann, bob);
    EXPECT_EQ(TakeHeart(ann, KeyOf(bob), 5), NO_FRIEND_HEART) << "they went with the friend";
}

TEST_F(ServerFriendsTest, WhoeverLeavesVanishesFromAllLists) {
    Befriend(ann, bob);
    WirePlayer cleo = LoggedIn("cleo-device");
    ASSERT_EQ(Invite(bob, KeyOf(cleo)), NONE);
    EXPECT_EQ(bob.Ask<RSUserWithDrawPacket>(RQUserWithDrawPacket()).code, NONE);
    EXPECT_TRUE(ListsOf(ann).friends.empty());
    EXPECT_TRUE(ListsOf(cleo).receives.empty());
    EXPECT_EQ(Invite(ann, KeyOf(bob)), USER_NOT_FOUND);
    const auto suggested = ann.Ask<RSFriendRecommendPacketBody>(RQFriendRecommendPacketBody()).body.friends;
    // Neither Ann herself nor the player who left may be suggested, which leaves Cleo.
    EXPECT_THAT(KeysIn(suggested), ElementsAre(KeyOf(cleo)));
}

TEST_F(ServerFriendsTest, NeighboursInviteAcceptAndSendAHeartADay) {
    SettleNeighbours(server->Stored(), Neighbours::Yes, now);
    const std::vector<int64_t> welcomers = KeysIn(ListsOf(ann).receives);
    ASSERT_FALSE(welcomers.empty());
    ASSERT_EQ(Reply(ann, welcomers.front(), 1), NONE);
    const auto found = ann.Ask<RSFriendFindPacketBody>(RQFriendFindPacketBody{"juniper"});
    ASSERT_EQ(found.code, NONE);
    ASSERT_EQ(Invite(ann, found.body.friendKey), NONE);
    // One neighbour was accepted and the other invited. The second is a friend at once, without a
    // reply that the test would have to wait for.
    EXPECT_EQ(ListsOf(ann).friends.size(), 2u);

    ASSERT_EQ(TakeHeart(ann, welcomers.front(), 5), NONE);
    // The lists are asked for before each further attempt: on the same day this must not bring a
    // second heart, on the next day there is one again.
    ListsOf(ann);
    EXPECT_EQ(TakeHeart(ann, welcomers.front(), 5), NO_FRIEND_HEART);
    now += kDay;
    ListsOf(ann);
    EXPECT_EQ(TakeHeart(ann, welcomers.front(), 5), NONE);

    const auto ranked = ann.Ask<RSChallengeInfoBody>(RQChallengeInfoBody()).body.top100;
    EXPECT_EQ(ranked.size(), 12u);
    EXPECT_GT(ranked.front().trophy, ranked.back().trophy);

    SettleNeighbours(server->Stored(), Neighbours::No, now);
    EXPECT_TRUE(ListsOf(ann).friends.empty());
}

TEST_F(ServerFriendsTest, NoWordsFromOutsideDoHarm) {
    const std::string stored = AllStoredOf(ann);
    // A quote that would end a text in SQL, a very long word, and two bytes that are not valid
    // UTF-8. Each must get an ordinary refusal and leave the connection usable for the next.
    for (const std::string& words : {std::string("' OR 1=1 --"), std::string(100000, 'x'), std::string("\xff\xfe")}) {
        EXPECT_EQ(ann.Ask<RSFriendFindPacketBody>(RQFriendFindPacketBody{words}).code, USER_NOT_FOUND);
        EXPECT_EQ(ann.Ask<RSFriendRequestPacketBody>(RQFriendRequestPacketBody{words, words}).code, USER_NOT_FOUND);
        EXPECT_EQ(ann.Ask<RSBFriendHeartSendPacketBody>(RQBFriendHeartSendPacketBody{words}).code, NO_FRIEND_REQUEST);
    }
    EXPECT_EQ(AllStoredOf(ann), stored);
}

TEST_F(ServerFriendsTest, AJourneyNeitherCostsADatesHeartNorGivesItTwice) {
    const auto travel = [this](const char* zone) {
        ASSERT_EQ(ann.Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{zone}).code, NONE);
    };
    Befriend(ann, bob);
    travel("America/Los_Angeles");
    now = 1'824'984'000 + 6 * 3600; // 11:00 there, and in Seoul 3:00 of the next day.
    ASSERT_EQ(SendHeart(ann, KeyOf(bob)), NONE);
    travel("Asia/Seoul");
    // In Seoul it is already 1 November, so this heart is for another date than the one just sent
    // from Los Angeles.
    ASSERT_EQ(SendHeart(ann, KeyOf(bob)), NONE);
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND);
    travel("America/Los_Angeles");
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND);
    // Two hearts were sent within the same moment, but just the one for 31 October counts on the
    // date that Ann is back in.
    EXPECT_EQ(ListsOf(ann).hsCnt, 1);
    now += kDay;
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NO_MORE_HEART_SEND) << "this date's was sent from Seoul";
    // On 2 November no heart has been sent from either place.
    now += kDay;
    EXPECT_EQ(SendHeart(ann, KeyOf(bob)), NONE);
}

TEST_F(ServerFriendsTest, ADayEndsByTheClocksOfTheDayAndNotOfTheLogin) {
    constexpr int64_t kLastOfOctober = 1'824'984'000; // 2027, at noon in UTC. Summer has ended in the night.
    // Moves the clock without a new login, so the end of the day has to be worked out for each
    // request. An offset kept from an earlier day would be an hour wrong.
    const auto hoursLeft = [this](int64_t time) {
        now = time;
        return (ListsOf(ann).hsRefresh - now) / 3600;
    };
    ASSERT_EQ(ann.Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{"Europe/Berlin"}).code, NONE);
    // Noon in UTC is 14:00 in Berlin on the 30th, 10 hours before midnight, but 13:00 on the 31st,
    // 11 hours before it.
    EXPECT_EQ(hoursLeft(kLastOfOctober - kDay), 10);
    EXPECT_EQ(hoursLeft(kLastOfOctober), 11);
}

} // namespace
} // namespace server
