/*
 * Drives the guild window by taps while Otto, who leads a guild, changes things on the server
 * behind its back. Each test starts without a guild, and Join makes the player a member where one
 * is needed. Most of the cases turn on the window showing something that is no longer true, such
 * as a dissolved guild, a late search result or a full guild, and check that the refusal is
 * explained and the page brought up to date. The order of opening the window and acting as Otto
 * therefore matters.
 */
#include "game/social/guild/UIWindowGuild.h"

#include "engine/ui/TextField.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/find/UIGuildInfoPopup.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

using GuildTab = UIWindowGuild::GuildTab;

/// A player without a guild, and Otto, who leads one from the wire.
class UIWindowGuildTest : public AccountTest {
protected:
    UIWindowGuildTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        otto.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
        otto.LogIn();
        // This guild has no joinType set, and Join relies on being let in without an approval.
        id = otto.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "Otto's", .badge = 1}).body.departmentId;
    }

    static GuildManager& Guilds() { return *GuildManager::Instance(); }
    static bool Says(TextId text) { return Shows(TextTables::GetText(text)); }

    UIWindowGuild& OpenGuild() {
        UIUtils::CreateGuildUI();
        TickFor(1);
        return *Shown<UIWindowGuild>();
    }
    // The wait gives the answer to the tap time to arrive before the next step.
    void Press(const Component& window, std::string_view button) {
        Tap(window, button);
        TickFor(0.6f);
    }
    void Join() {
        RequestGuildRequest(id, {});
        EXPECT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
    }
    // Otto expels the player first, so that he is the only one left when he dissolves the guild.
    // The first answer isn't checked, because a player who never joined can't be expelled, and one
    // of the tests calls this without having joined.
    void Dissolve() {
        const RQGuildFiredPacketBody expelled{id, {LoginState::Current().userKey}};
        otto.Ask<RSGuildFiredPacketBody>(expelled);
        ASSERT_EQ(otto.Ask<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{id}).code, ResponseError::NONE);
    }

    WirePlayer otto{"otto-device"};
    int64_t id = 0;
};

TEST_F(UIWindowGuildTest, MembersAndOthersHaveTabsOfTheirOwn) {
    // Pairs the tab that is asked for with the page that opens for players without a guild and for
    // members. A tab that makes no sense for the player falls back: MYGUILD leads to find_page
    // without a guild, and RECOMMEND leads a member to raid_page, as does the unknown 77.
    const struct {
        GuildTab wanted;
        std::string_view others, members;
    } kCases[] = {
        {GuildTab::NONE, "find_page", "raid_page"},
        {GuildTab::RECOMMEND, "find_page", "raid_page"},
        {GuildTab::GUILDRAID, "find_page", "raid_page"},
        {GuildTab::MYGUILD, "find_page", "my_guild_page"},
        {GuildTab::RANKING, "rankings_page", "rankings_page"},
        {GuildTab{77}, "find_page", "raid_page"},
    };
    // Players without a guild come first, since joining isn't undone within the test.
    for (const bool isMember : {false, true}) {
        if (isMember) Join();
        for (const auto& [wanted, others, members] : kCases) {
            auto& window = *Windows().OpenModalWindow<UIWindowGuild>(UIIntInfoData{static_cast<int>(wanted)});
            Settle();
            EXPECT_TRUE(PartOf(window, isMember ? members : others).IsActive()) << static_cast<int>(wanted);
            window.Close();
            Settle();
        }
    }
}

TEST_F(UIWindowGuildTest, TheBackKeyClosesTheMenuFirst) {
    Join();
    const auto& window = *Windows().OpenModalWindow<UIWindowGuild>(UIIntInfoData{static_cast<int>(GuildTab::MYGUILD)});
    Settle();
    Press(window, "menu");
    // The first press closes the menu and leaves the window open. Only the second one reaches the
    // window itself.
    PressBack();
    Settle();
    EXPECT_FALSE(window.IsClose());
    EXPECT_FALSE(PartOf(window, "management").IsActive());
    PressBack();
    EXPECT_TRUE(window.IsClose());
}

TEST_F(UIWindowGuildTest, AMemberLearnsThatTheGuildIsGone) {
    Join();
    const auto& window = *Windows().OpenModalWindow<UIWindowGuild>(UIIntInfoData{static_cast<int>(GuildTab::MYGUILD)});
    Settle();
    // The window is open by now and goes on showing the guild, so its menu still offers to leave
    // it.
    Dissolve();
    // Otto can found another guild once the first is gone, which gives the list something to show
    // afterwards.
    otto.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "Otto's next", .badge = 1});
    Press(window, "menu");
    Press(window, "management/member/leave");
    // The server refuses, as there is nothing left to leave. The window has to say so and turn to
    // the guilds that can be joined.
    Shown<UIWindowDialogCommon>()->OnConfirmClick();
    TickFor(1);
    EXPECT_TRUE(Says(TextId::GuildNotMember));
    EXPECT_TRUE(Shows("Otto's next")) << "there are others to choose from";
}

TEST_F(UIWindowGuildTest, AnApplicationThatIsTakenBackCanBeMadeAgain) {
    // From now on the guild takes members by approval only, so joining makes an application that
    // can be taken back.
    otto.Ask<RSGuildJoinChangePacketBody>(RQGuildJoinChangePacketBody{.id = id, .joinType = 1, .badge = 1});
    const UIWindowGuild& window = OpenGuild();
    const auto press = [&](std::string_view part) {
        // The row is fetched for every press, because applying and taking back change what it
        // shows.
        const auto& list = PartOf(window, "find_page/sheet/list").Get<UIListView>();
        player::Tap(ScreenPointOf(*list.GetItemObject(0)->FindChild(part, Depth::Descendants)));
        TickFor(1);
    };
    press("look");
    Press(*Shown<UIGuildInfoPopup>(), "join");
    EXPECT_TRUE(Guilds().IsJoinWait());
    EXPECT_FALSE(PartOf(window, "found").IsActive());
    press("take_back");
    EXPECT_EQ(Guilds().MyGuildID(), 0);
    // The row must be usable again: a remembered application would keep the popup from opening.
    press("look");
    EXPECT_TRUE(Shown<UIGuildInfoPopup>());
}

TEST_F(UIWindowGuildTest, ASuggestedGuildThatIsGoneLeavesTheList) {
    const UIWindowGuild& window = OpenGuild();
    // The list was filled before this, so its row still leads to the guild that has gone.
    Dissolve();
    const auto& list = PartOf(window, "find_page/sheet/list").Get<UIListView>();
    player::Tap(ScreenPointOf(*list.GetItemObject(0)->FindChild("look", Depth::Children)));
    TickFor(1);
    EXPECT_TRUE(Says(TextId::GuildNotFound));
    EXPECT_EQ(list.GetItemCount(), 0);
}

TEST_F(UIWindowGuildTest, ALateAnswerDoesntBringBackASearchThatThePlayerHasGivenUp) {
    const UIWindowGuild& window = OpenGuild();
    auto& field = PartOf(window, "name_field").Get<TextField>();
    const auto& list = PartOf(window, "find_page/sheet/list").Get<UIListView>();
    field.SetText("Nobody's");
    Press(window, "search");
    EXPECT_EQ(list.GetItemCount(), 0);

    // The second search is answered after 1 second. Press waits 0.6, so the field is emptied while
    // the answer is still on its way.
    Server().FailOnce(GetPacketName<RSGuildFindPacketBody>(), {.delay = 1});
    Press(window, "search");
    field.SetText("");
    // Emptying the field brings back the suggestions, here Otto's guild alone.
    EXPECT_EQ(list.GetItemCount(), 1);
    TickFor(1);
    // By now 1.6 seconds have passed since the search, so its empty result has arrived. It must
    // not replace the suggestions.
    EXPECT_EQ(list.GetItemCount(), 1);
}

TEST_F(UIWindowGuildTest, WhoCantJoinIsToldWhyAndOnePopupAsksOnce) {
    // Otto sets the stage that newcomers need, then the popup is asked for and its button pressed.
    // The change has to come first, so that the popup shows the new number.
    const auto tryToJoin = [&](int joinLv) {
        otto.Ask<RSGuildJoinChangePacketBody>(RQGuildJoinChangePacketBody{.id = id, .joinLv = joinLv, .badge = 1});
        UIGuildInfoPopup::Ask(id);
        TickFor(1);
        Press(*Shown<UIGuildInfoPopup>(), "join");
    };
    // The popup writes the number with a separator, as "1,500".
    tryToJoin(1500);
    EXPECT_TRUE(Shows("1,500"));
    EXPECT_TRUE(Says(TextId::GuildStageTooLow));
    Shown<UIGuildInfoPopup>()->Close();
    TickFor(2);

    Server().Content().contents.teamMemberLimit = 1; // As if somebody had taken the last place meanwhile.
    tryToJoin(0);
    EXPECT_TRUE(Says(TextId::GuildFull));
    Shown<UIWindowDialogCommon>()->OnConfirmClick();
    Settle();
    // There is room again, so a second request would succeed. The guild id stays 0 only because
    // this popup, having asked once, doesn't ask again.
    Server().Content().contents.teamMemberLimit = 20;
    Press(*Shown<UIGuildInfoPopup>(), "join");
    EXPECT_EQ(Guilds().MyGuildID(), 0);
}

} // namespace
} // namespace game
