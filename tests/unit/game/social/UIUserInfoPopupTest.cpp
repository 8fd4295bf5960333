/*
 * Tests the card that shows another player. One test opens it through the server and sends a
 * friend request, which is then checked from both sides; the other fills it with ready details and
 * reads the texts.
 */
#include "game/social/UIUserInfoPopup.h"

#include "game/protocol/FriendBodies.h"
#include "game/social/friends/FriendManager.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

class UIUserInfoPopupTest : public AccountTest {
protected:
    static const UIUserInfoPopup& OpenCard(const RSFriendInfo& details) {
        return *Windows().OpenModalWindow<UIUserInfoPopup>({.userKey = 99, .name = "Otto", .details = details});
    }
};

TEST_F(UIUserInfoPopupTest, ACardAsksItsPlayerOnceToBeFriends) {
    ASSERT_EQ(LogIn(), AuthErrorCode::SUCCESS);
    WirePlayer otto("otto-device");
    otto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
    otto.LogIn();
    const int64_t key = otto.envelope.userKey;

    UIUserInfoPopup::Ask(key, "Otto", 1);
    // The card opens only some ticks after Ask().
    ASSERT_TRUE(TickUntil([] { return Shown<UIUserInfoPopup>() != nullptr; }));
    Settle();
    EXPECT_TRUE(Shows("Otto"));
    Tap(*Shown<UIUserInfoPopup>(), "ask");
    TickFor(1);
    EXPECT_TRUE(FriendManager::Instance()->IsRequestedFriend(key));
    EXPECT_FALSE(PartOf(*Shown<UIUserInfoPopup>(), "ask").IsActive());

    // Otto's own lists must hold the request exactly once.
    const RQFriendAllPacketBody lists;
    EXPECT_EQ(otto.Ask<RSFriendAllPacketBody>(lists).body.receives.size(), 1u);

    // Without closing Otto's card, the wait below would find it at once.
    PressBack();
    Settle();
    UIUserInfoPopup::Ask(LoginState::Current().userKey, "Me", 1);
    ASSERT_TRUE(TickUntil([] { return Shown<UIUserInfoPopup>() != nullptr; }));
    EXPECT_FALSE(PartOf(*Shown<UIUserInfoPopup>(), "ask").IsActive()) << "nobody befriends themselves";
}

TEST_F(UIUserInfoPopupTest, NothingIsADashButTheFirstStageIsAStart) {
    const UIUserInfoPopup& fresh = OpenCard({});
    EXPECT_EQ(TextOf(fresh, "stage/value"), "1");
    EXPECT_EQ(TextOf(fresh, "hard_stage/value"), "-");
    EXPECT_EQ(TextOf(fresh, "challenge/value"), "-");
    EXPECT_FALSE(PartOf(fresh, "guild/badge").IsActive());

    const UIUserInfoPopup& old = OpenCard({.crank = 1234, .point = 56789, .hardStage = 10001, .lastStage = 10050});
    // Stages count from 10000 and the card shows the one after the last: 10050 - 10000 + 1 = 51.
    // For 10100 that would be 101, so it stays at 100. A hard stage of 10001 gives 2 in the same
    // way, but none at all gives a dash.
    EXPECT_EQ(TextOf(old, "stage/value"), "51");
    EXPECT_EQ(TextOf(old, "hard_stage/value"), "2");
    EXPECT_EQ(TextOf(old, "challenge/value"), "1,234");
    EXPECT_EQ(TextOf(old, "points/value"), "56,789");
    EXPECT_EQ(TextOf(OpenCard({.lastStage = 10100}), "stage/value"), "100") << "there is no 101st";
}

} // namespace
} // namespace game
