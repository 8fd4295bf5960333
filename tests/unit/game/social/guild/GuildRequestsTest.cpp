/*
 * Sends the guild requests of the game to a server in the same process and checks what
 * GuildManager knows afterwards. Outcome is the usual way through: it makes a request, waits for
 * the answer and whatever follows from it, and returns the code. Otto acts on the server from his
 * own connection, so the game learns of his deeds only from the answer to its next request.
 * Founding, applying, expulsion, logout and unread chat lines are played through in this way.
 */
#include "game/social/guild/GuildRequests.h"

#include "game/frame/UIEvent.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/tables/rows/ItemRows.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

/// A game whose neighbour Otto is a player on the wire.
class GuildRequestsTest : public AccountTest {
protected:
    GuildRequestsTest() {
        // The content is changed before either player logs in, so both play by it from the start.
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        otto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        otto.LogIn();
    }

    static GuildManager& Guilds() { return *GuildManager::Instance(); }

    /// Waits for the answer to a request that is made with this callback, and for what follows from it.
    template <class Body> ResponseError Outcome(const std::function<Sent(Response<Body>)>& request) {
        // The callback shares this, so an answer that arrives after the wait has ended still finds
        // it alive.
        const auto code = std::make_shared<std::optional<ResponseError>>();
        EXPECT_EQ(request([code](const RSCallBackData<Body>& answer) { *code = answer.code; }), Sent::Yes);
        // The code alone isn't enough: an answer can lead to further requests, and the checks in
        // the tests need their results too.
        EXPECT_TRUE(TickUntil([&] { return code->has_value() && !WebManager::Instance()->HasRequests(); }));
        TickFor(0.6f);
        return **code;
    }
    ResponseError Found(const std::string& name) {
        return Outcome<RSGuildCreatePacketBody>(
            [&](auto callback) { return RequestGuildCreate({.name = name, .badge = 1, .memo = "Hello"}, callback); });
    }
    // With joinType 0 whoever asks is a member at once, with 1 the leader has to approve first.
    // Returns the id that the server has given the guild.
    int64_t OttosGuild(int16_t joinType) {
        const RQGuildCreatePacketBody request{.name = "Otto's", .joinType = joinType, .badge = 1};
        return otto.Ask<RSGuildCreatePacketBody>(request).body.departmentId;
    }
    ResponseError Join(int64_t id) {
        return Outcome<RSGuildRequestPacketBody>([=](auto callback) { return RequestGuildRequest(id, callback); });
    }

    WirePlayer otto{"otto-device"};
};

TEST_F(GuildRequestsTest, AFounderPaysAndLeads) {
    // Added before the gold is counted, so that the founding can be paid and the difference is the
    // cost alone.
    Save().AddItem(GoodsType::Gold, 5000);
    const int64_t gold = Save().GetGoldCount();
    ASSERT_EQ(Found("Button Club"), ResponseError::NONE);
    EXPECT_EQ(Save().GetGoldCount(), gold - Settings().teamMakeCost[1]);
    EXPECT_TRUE(Save().IsAsyncCaching()) << "the server doesn't know yet that the player has paid";
    EXPECT_TRUE(Guilds().IsGuildJoined());
    EXPECT_TRUE(Guilds().IsMyGuildLeader());
    EXPECT_EQ(Guilds().GetMyGuildMemberDatas().size(), 1u);

    // The game forgets it with the session, and the server knows it still.
    UIEvent::Invoke<EventLoggedOut>();
    EXPECT_EQ(Guilds().MyGuildID(), 0);
    // The manager holds no guild at this point, so the name and the leadership checked below can
    // come only from this answer.
    RequestMyGuild({});
    EXPECT_TRUE(TickUntil([] { return Guilds().IsMyGuildLeader(); }));
    EXPECT_EQ(Guilds().GetMyGuildData().name, "Button Club");
}

TEST_F(GuildRequestsTest, AnApplicantWaitsForTheLeaderAndBothSeeTheOutcome) {
    const int64_t id = OttosGuild(1);
    ASSERT_EQ(Join(id), ResponseError::NONE);
    EXPECT_TRUE(Guilds().IsJoinWait());
    EXPECT_EQ(Guilds().GetMyGuildData().name, "Otto's");

    ASSERT_EQ(otto.Ask<RSGuildApprovePacketBody>(RQGuildApprovePacketBody{id, LoginState::Current().userKey}).code,
              ResponseError::NONE);
    // Otto's approval has changed the server alone, and the game still believes that it is waiting
    // until it asks.
    RequestMyGuild({});
    EXPECT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
    EXPECT_EQ(Guilds().GetMyGuildMemberDatas().size(), 2u);
}

TEST_F(GuildRequestsTest, WhoeverHasBeenExpelledLearnsItFromTheNextRefusal) {
    const int64_t id = OttosGuild(0);
    ASSERT_EQ(Join(id), ResponseError::NONE);
    ASSERT_TRUE(Guilds().IsGuildJoined());
    ASSERT_EQ(otto.Ask<RSGuildFiredPacketBody>(RQGuildFiredPacketBody{id, {LoginState::Current().userKey}}).code,
              ResponseError::NONE);
    // Any guild request would be refused by now. The refusal with GUILD_NOT_MEMBER makes the game
    // drop the guild that it still believed in.
    EXPECT_EQ(Outcome<RSGuildChatAllPacketBody>([](auto callback) { return RequestGuildChatAll(callback); }),
              ResponseError::GUILD_NOT_MEMBER);
    EXPECT_EQ(Guilds().MyGuildID(), 0);
}

TEST_F(GuildRequestsTest, ALogoutLeavesNothingOfARequestOnItsWay) {
    const int64_t id = OttosGuild(0);
    // The answer is held back for a second. The logout comes after 0.1 seconds, with the request
    // on its way, and the 2 seconds after it let the late answer fall due. It must neither bring
    // the guild back nor leave a waiting sign or an error behind.
    Server().FailOnce(GetPacketName<RSGuildRequestPacketBody>(), {.delay = 1});
    ASSERT_EQ(RequestGuildRequest(id, {}), Sent::Yes);
    TickFor(0.1f);
    Account().OnLogout(GameAccountManager::SignOut::Yes);
    UIEvent::Invoke<EventLoggedOut>();
    TickFor(2);
    EXPECT_EQ(Guilds().MyGuildID(), 0);
    EXPECT_FALSE(UIIndicator::IsIndicate());
    EXPECT_FALSE(Shown<UINetworkErrorPopup>()) << "the network is all right";
}

TEST_F(GuildRequestsTest, ALineIsNewUntilThePlayerHasLookedAtTheChat) {
    const int64_t id = OttosGuild(0);
    ASSERT_EQ(Join(id), ResponseError::NONE);
    const auto read = [](auto callback) { return RequestGuildChatAll(callback); };
    ASSERT_EQ(Outcome<RSGuildChatAllPacketBody>(read), ResponseError::NONE);
    // Marks everything read so far as seen, which gives the later check a point to compare with.
    Guilds().SaveLastChatTime();
    EXPECT_FALSE(Guilds().IsNewGuildChat());

    // Time has to pass so that Otto's line is later than the look just saved.
    TickFor(2);
    const RQGuildChatSendPacketBody words{id, "Stage 88 at last!", static_cast<int16_t>(GuildChatType::MESSAGE)};
    ASSERT_EQ(otto.Ask<RSGuildChatSendPacketBody>(words).code, ResponseError::NONE);
    // The line becomes new only once it has been read from the server; sending it has changed
    // nothing in the game.
    ASSERT_EQ(Outcome<RSGuildChatAllPacketBody>(read), ResponseError::NONE);
    EXPECT_TRUE(Guilds().IsNewGuildChat());
    EXPECT_EQ(Guilds().GetGuildChatDatas().back().msg, "Stage 88 at last!");
    Guilds().SaveLastChatTime();
    EXPECT_FALSE(Guilds().IsNewGuildChat());
}

} // namespace
} // namespace game
