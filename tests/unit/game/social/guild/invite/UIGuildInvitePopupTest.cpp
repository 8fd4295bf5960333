/*
 * Follows guild invitations in both directions between the player, who uses the windows, and Otto,
 * who speaks to the server directly. Otto's invitation reaches the player as a letter, and taking
 * it opens a popup from which one can join. The other way round, the player invites friends from a
 * list whose rows depend on the guild each friend is in. The fixture makes the two friends first,
 * and the tests then set up the guild they need.
 */
#include "game/social/guild/invite/UIGuildInvitePopup.h"

#include "game/protocol/FriendBodies.h"
#include "game/protocol/GuildBodies.h"
#include "game/save/SaveFiles.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/invite/UIGuildInviteMailPopup.h"
#include "game/social/mail/UIWindowMail.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

/// The player and Otto, who is one on the wire, are friends.
class GuildInvitationTest : public AccountTest {
protected:
    // The order matters: Otto asks for the friendship, the player's client fetches its friends and
    // so learns of the request, and only then is it approved. Time runs after both of the player's
    // requests, so that their answers are in before the next step.
    GuildInvitationTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        otto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        otto.LogIn();
        otto.Ask<RSFriendRequestPacketBody>(
            RQFriendRequestPacketBody{std::to_string(LoginState::Current().userKey), "0"});
        RequestFriendAll({});
        TickFor(1);
        RequestFriendApprove(otto.envelope.userKey, true, {});
        TickFor(1);
    }

    static GuildManager& Guilds() { return *GuildManager::Instance(); }

    // Otto founds a guild and invites the player in one go. joinLv is the stage the guild asks of
    // those who join, and the id returned lets a test compare or disband the guild.
    int64_t OttosInvitation(int joinLv) {
        const RQGuildCreatePacketBody guild{.name = "Otto's", .joinLv = joinLv, .badge = 1};
        const int64_t id = otto.Ask<RSGuildCreatePacketBody>(guild).body.departmentId;
        const RQGuildInvitePacketBody invitation{id, LoginState::Current().userKey};
        EXPECT_EQ(otto.Ask<RSGuildInvitePacketBody>(invitation).code, ResponseError::NONE);
        return id;
    }
    // Takes the first letter, so an invitation has to be waiting before the call. The letter is
    // used up by this even if its guild no longer exists or the player doesn't join afterwards.
    void OpenTheMail() {
        UIUtils::OpenMailbox();
        TickFor(1);
        SceneObject& letter = *PartOf(*Shown<UIWindowMail>(), "letters").Get<UIListView>().GetItemObject(0);
        player::Tap(ScreenPointOf(*letter.FindChild("take", Depth::Children)));
        TickFor(1);
        EXPECT_TRUE(Save().GetMailList().empty());
    }

    WirePlayer otto{"otto-device"};
};

TEST_F(GuildInvitationTest, OneJoinsStraightFromTheMail) {
    const int64_t id = OttosInvitation(0);
    OpenTheMail();
    Tap(*Shown<UIGuildInviteMailPopup>(), "join");
    EXPECT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
    EXPECT_EQ(Guilds().MyGuildID(), id);
    Settle();
    EXPECT_FALSE(Shown<UIGuildInviteMailPopup>());
}

TEST_F(GuildInvitationTest, ABeginnerMustComeFurtherFirst) {
    // The guild asks for stage 50, which this new player hasn't reached. The refusal leaves the
    // popup open, though the letter is already gone.
    OttosInvitation(50);
    OpenTheMail();
    Tap(*Shown<UIGuildInviteMailPopup>(), "join");
    Settle();
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GuildStageTooLow)));
    EXPECT_TRUE(Shown<UIGuildInviteMailPopup>());
}

TEST_F(GuildInvitationTest, TheMailTellsThatItsGuildIsGone) {
    const int64_t id = OttosInvitation(0);
    ASSERT_EQ(otto.Ask<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{id}).code, ResponseError::NONE);
    OpenTheMail();
    EXPECT_FALSE(Shown<UIGuildInviteMailPopup>());
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GuildNotFound)));
}

TEST_F(GuildInvitationTest, AFriendIsInvitedOnceAndOnlyIfTheyHaveNoGuild) {
    Save().AddItem(GoodsType::Gold, 5000);
    RequestGuildCreate({.name = "Button Club", .badge = 1}, {});
    ASSERT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
    // One friend for each state of a row: Otto has no guild and can be invited, Tilly is in the
    // player's own guild and counts as done, and Fern is in another one. The list is written after
    // the guild was founded, because Tilly's row needs its id.
    Save().GameCache().friendCache.friends = {{.friendKey = otto.envelope.userKey, .name = "Otto"},
                                              {.friendKey = 2, .name = "Tilly", .departmentId = Guilds().MyGuildID()},
                                              {.friendKey = 3, .name = "Fern", .departmentId = 999}};
    const auto& popup = *Windows().OpenModalWindow<UIGuildInvitePopup>();
    Settle();
    const UIListView& list = PartOf(popup, "list").Get<UIListView>();
    // Looks the row up anew at each call, so the checks after the tap see the row as it is then.
    const auto shows = [&](int row, std::string_view part) {
        return list.GetItemObject(row)->FindChild(part, Depth::Children)->IsActive();
    };
    EXPECT_TRUE(shows(0, "invite") && shows(1, "done") && shows(2, "elsewhere"));

    player::Tap(ScreenPointOf(*list.GetItemObject(0)->FindChild("invite", Depth::Children)));
    TickFor(1);
    EXPECT_TRUE(shows(0, "done") && !shows(0, "invite"));
}

TEST_F(GuildInvitationTest, WhoeverIsExpelledInvitesNobodyMore) {
    const RQGuildCreatePacketBody guild{.name = "Otto's", .badge = 1};
    const int64_t id = otto.Ask<RSGuildCreatePacketBody>(guild).body.departmentId;
    RequestGuildRequest(id, {});
    ASSERT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
    Save().GameCache().friendCache.friends = {{.friendKey = 2, .name = "Tilly"}};
    const auto& popup = *Windows().OpenModalWindow<UIGuildInvitePopup>();
    Settle();
    // The popup was opened while the player was still a member, so it goes on offering the
    // invitation. The tap then brings the refusal and closes the popup, which is why the last
    // check looks for it with Shown instead of using the reference.
    otto.Ask<RSGuildFiredPacketBody>(RQGuildFiredPacketBody{id, {LoginState::Current().userKey}});
    const SceneObject& friendRow = *PartOf(popup, "list").Get<UIListView>().GetItemObject(0);
    player::Tap(ScreenPointOf(*friendRow.FindChild("invite", Depth::Children)));
    TickFor(1);
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GuildNotMember)));
    EXPECT_FALSE(Shown<UIGuildInvitePopup>());
}

} // namespace
} // namespace game
