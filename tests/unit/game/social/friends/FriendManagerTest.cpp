/*
 * Exercises the friend bookkeeping without a server: the tests push rows straight into
 * FriendManager's static lists and then ask it about hearts, news, invitations and suggestions.
 * FriendAllDataWrapping works on what lies in the lists at that moment, so it is called again
 * after a list has changed. The test of the social network installs a service whose answer it can
 * swap, and the reward test goes through Send and watches the gold.
 */
#include "game/social/friends/FriendManager.h"

#include "game/account/AuthProvider.h"
#include "game/scenes/Messages.h"
#include "game/social/friends/spare/FriendSNSReward.h"
#include "support/SaveTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class FriendManagerTest : public SaveTest {
protected:
    static FriendManager& Friends() { return *FriendManager::Instance(); }
    static std::vector<FriendData>& List() { return FriendManager::ListFriend(); }
    static void Add(const FriendData& data) { List().push_back(data); }
};

TEST_F(FriendManagerTest, HeartsCountByThePlayersOwnDays) {
    ASSERT_TRUE(Save().SetTimeZone("Asia/Seoul"));
    const int64_t midnight = FriendManager::GetHeartUpdateTime();
    // A heart can be claimed from the first second of yesterday on: midnight - 86400 is just in
    // time, and friend 2's midnight - 86401 is one second too old.
    Add({.friendKey = 1, .sent = Now(), .received = midnight - 86400});
    Add({.friendKey = 2, .sent = midnight - 86401, .received = midnight - 86401});
    EXPECT_TRUE(Friends().IsSendedToFriend(1));
    EXPECT_TRUE(Friends().IsCanClaimFromFriend(1));
    EXPECT_FALSE(Friends().IsSendedToFriend(2));
    EXPECT_FALSE(Friends().IsCanClaimFromFriend(2)) << "it was yesterday's";
    EXPECT_TRUE(Friends().IsCanSendAll());
    // Friend 2 was the last one without a heart today, so nobody is left after this.
    Friends().SetSendedAllHeart();
    EXPECT_FALSE(Friends().IsCanSendAll());
}

TEST_F(FriendManagerTest, WhatIsNewIsToldFromTheTimeOfTheLastAnswerAndThenFromItsLists) {
    Add({.friendKey = 1, .time = 100});
    Add({.friendKey = 2, .time = 300, .received = Now()});
    // With 200 as the time of the last answer, friend 1 (100) is known and friend 2 (300) is new.
    Friends().FriendAllDataWrapping(200);
    EXPECT_FALSE(Friends().IsNewFriend(1));
    EXPECT_TRUE(Friends().IsNewFriend(2));
    EXPECT_TRUE(Friends().IsNewHeartFriend(2));
    EXPECT_EQ(List().front().friendKey, 2) << "the new one comes first";

    Friends().RemoveNewFriendAll();
    // The same 200 would make friend 2 new again if times still decided. From the second call on
    // the keys already seen decide, which is why friend 3 is new below in spite of its time of 1.
    Friends().FriendAllDataWrapping(200);
    EXPECT_FALSE(Friends().IsExistNewFriend());
    Add({.friendKey = 3, .time = 1});
    Friends().FriendAllDataWrapping(200);
    EXPECT_TRUE(Friends().IsNewFriend(3));
}

TEST_F(FriendManagerTest, OnlyTheFirstInvitationsStay) {
    const auto most = static_cast<size_t>(20);
    for (int64_t key = 1; key <= 30; ++key) FriendManager::ListInvite().push_back({.friendKey = key, .time = 5});
    Friends().FriendAllDataWrapping(0);
    EXPECT_EQ(FriendManager::ListInvite().size(), most);
    EXPECT_TRUE(Friends().IsNewInvite(20));
    EXPECT_FALSE(Friends().IsNewInvite(21));
}

TEST_F(FriendManagerTest, SuggestionsLeaveOutFriendsAndThoseAsked) {
    std::vector<FriendData> suggested;
    // Of 25 candidates 22 remain without 4, 5 and 6, still more than the 20 that are shown.
    for (int64_t key = 1; key <= 25; ++key) suggested.push_back({.friendKey = key});
    Save().SetFriendRecommendCache(suggested);
    Add({.friendKey = 4});
    for (const int64_t key : {5, 6}) Friends().SetRequestedFriend(key);
    Friends().RandomRecommends();
    EXPECT_EQ(Friends().ListRecommend().size(), 20u);
    EXPECT_THAT(Friends().ListRecommend(),
                testing::Each(testing::Field(&FriendData::friendKey, testing::Not(testing::AnyOf(4, 5, 6)))));
}

TEST_F(FriendManagerTest, TheSocialNetworksAnswerIsReadWithCare) {
    struct Services : SignInServices {
        void ListFriends(std::function<void(std::string_view)> onAnswer) override { onAnswer(answer); }
        std::string answer;
    };
    auto owned = std::make_unique<Services>();
    Services& services = *owned;
    SignInServices::Install(std::move(owned));
    // The service answers within the call, so the local flag is set before it is returned.
    const auto fetch = [] {
        bool hasWorked = false;
        Friends().GetFacebookFriends([&](bool success) { hasWorked = success; });
        return hasWorked;
    };
    services.answer =
        R"({"data": [{"id": "12", "name": "Sol", "picture": {"data": {"url": "u"}}}, {"id": "x"}, {"id": "7"}]})";
    ASSERT_TRUE(fetch());
    // Sol alone remains: "x" is no number, and 7 now belongs to a friend in the game.
    Add({.friendKey = 1, .facebook = 7});
    ASSERT_EQ(Friends().GetFacebookFriend().size(), 1u);
    EXPECT_EQ(Friends().GetFacebookFriend().front().nickName, "Sol");
    for (const std::string& bad : {std::string(), std::string("[1"), std::string("<html>")}) {
        services.answer = bad;
        EXPECT_FALSE(fetch());
        EXPECT_TRUE(Friends().GetFacebookFriendUserData(12)) << "the former list stays";
    }
}

TEST_F(FriendManagerTest, TheSocialRewardIsGivenOnce) {
    const int64_t before = Save().GetGoldCount();
    EXPECT_TRUE(Send(FriendSNSRewardMsg{10, 500}));
    EXPECT_FALSE(Send(FriendSNSRewardMsg{10, 500}));
    EXPECT_EQ(Save().GetGoldCount(), before + 500);
}

} // namespace
} // namespace game
