/*
 * Lets a guild leader work through applicants and members in the management popup and compares the
 * outcome with GuildManager. The fixture founds the guild, sends three applications over separate
 * connections and waits until the client knows of them. From there the tests accept, refuse, expel
 * or hand over by tapping rows, and the lists shrink as they go. Members have to be let in before
 * they can be ticked.
 */
#include "game/social/guild/members/UIGuildManagementPopup.h"

#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/WirePlayer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::UnorderedElementsAre;

/// The player leads a guild that asks for approval, and three players on the wire want to join.
class UIGuildManagementPopupTest : public AccountTest {
protected:
    UIGuildManagementPopupTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Save().SetFinalStage(Settings().teamStart);
        Save().AddItem(GoodsType::Gold, 5000);
        // With joinType 1 an application waits for the leader's decision instead of making the
        // applicant a member at once.
        RequestGuildCreate({.name = "Button Club", .joinType = 1, .badge = 1}, {});
        EXPECT_TRUE(TickUntil([] { return Guilds().IsGuildJoined(); }));
        for (WirePlayer& player : applicants) {
            player.Use(Server().Connect(fmt::format("ws://here{}", server::kSocketPath)));
            player.LogIn();
            player.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{Guilds().MyGuildID(), 10040});
        }
        // The applications were made on other connections, so the guild is fetched again, and the
        // tests start only when all three are known here.
        RequestMyGuild({});
        EXPECT_TRUE(TickUntil([] { return Guilds().GetMyGuildJoinWaitMemberDatas().size() == 3; }));
    }

    static GuildManager& Guilds() { return *GuildManager::Instance(); }
    static UIGuildManagementPopup& Popup() { return *Shown<UIGuildManagementPopup>(); }

    void OpenPopup() {
        Windows().OpenModalWindow<UIGuildManagementPopup>();
        Settle();
    }
    // The row is fetched at each call, because a tap can remove one and move the others up. The
    // page named has to be the one that is open.
    void TapIn(std::string_view page, int row, std::string_view part) {
        const SceneObject& list = *PartOf(Popup(), page).FindChild("list", Depth::Children);
        SceneObject& shown = *list.Get<UIListView>().GetItemObject(row);
        player::Tap(ScreenPointOf(*shown.FindChild(part, Depth::Descendants)));
        TickFor(0.4f);
    }
    void Press(std::string_view button) {
        Tap(Popup(), button);
        Settle();
    }
    void LetAllIn() {
        Press("applicants");
        // Row 0 is tapped three times: whoever is accepted leaves the list and the next applicant
        // takes that place. The popup ends on the members page, where the ticks are.
        for (int left = 3; left > 0; left--) TapIn("applicants_page", 0, "accept");
        Press("members");
    }
    // The ASSERT ends only this helper and not the test that called it, but it keeps a missing
    // dialog from being dereferenced.
    void Confirm() {
        ASSERT_TRUE(Shown<UIWindowDialogCommon>());
        Shown<UIWindowDialogCommon>()->OnConfirmClick();
        TickFor(1);
    }

    std::array<WirePlayer, 3> applicants{WirePlayer("otto"), WirePlayer("tilly"), WirePlayer("fern")};
};

TEST_F(UIGuildManagementPopupTest, ApplicantsAreLetInOrSentAway) {
    OpenPopup();
    EXPECT_TRUE(PartOf(Popup(), "new_applicants").IsActive());
    Press("applicants");
    TapIn("applicants_page", 0, "accept");
    TapIn("applicants_page", 0, "refuse");
    TapIn("applicants_page", 0, "accept");
    EXPECT_FALSE(PartOf(Popup(), "new_applicants").IsActive());
    // Two are accepted and one is refused, so with the leader the guild has three members.
    EXPECT_EQ(Guilds().GetMyGuildMemberDatas().size(), 3u);
    Press("members");
    EXPECT_TRUE(Shows("3/20"));
}

TEST_F(UIGuildManagementPopupTest, AllWhoAreTickedAreExpelledTogether) {
    OpenPopup();
    LetAllIn();
    TapIn("members_page", 0, "tick");
    TapIn("members_page", 1, "tick");
    Press("hand_over");
    EXPECT_FALSE(Shown<UIWindowDialogCommon>()) << "two can't lead";
    // Remembers someone who is expected to stay, before the list changes. Of four members two are
    // expelled, which leaves the leader and this one: "2/20". The ticks must be gone as well, or
    // they would still name people who have left.
    const int64_t stays = Guilds().GetMyGuildMemberDatas().back().userKey;
    Press("expel");
    Confirm();
    EXPECT_TRUE(Shows("2/20"));
    EXPECT_TRUE(Guilds().GetMyGuildMemberData(stays));
    EXPECT_TRUE(Guilds().GetMyGuildMarkingMember().empty());
}

TEST_F(UIGuildManagementPopupTest, WhoeverHandsTheGuildOverManagesItNoMore) {
    OpenPopup();
    LetAllIn();
    TapIn("members_page", 1, "tick");
    // The heir is read from the tick itself, so the test needn't know in which order the rows show
    // the members.
    const int64_t heir = Guilds().GetMyGuildMarkingMember().at(0);
    Press("hand_over");
    Confirm();
    EXPECT_EQ(Guilds().GetMyGuildData().leader, heir);
    EXPECT_FALSE(Shown<UIGuildManagementPopup>());
}

TEST_F(UIGuildManagementPopupTest, AnApplicantWhoHasGoneLeavesTheListWithTheRefusal) {
    OpenPopup();
    Press("applicants");
    const int64_t first = Guilds().GetMyGuildJoinWaitMemberDatas().front().userKey;
    // The first in the list is looked up by key, since the list needn't have the order of the
    // array. The cancellation goes straight to the server, so the popup still shows the applicant
    // when accept is tapped.
    for (WirePlayer& player : applicants)
        if (player.envelope.userKey == first)
            player.Ask<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{Guilds().MyGuildID()});
    TapIn("applicants_page", 0, "accept");
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GuildTooLate)));
    EXPECT_EQ(Guilds().GetMyGuildJoinWaitMemberDatas().size(), 2u);
}

} // namespace
} // namespace game
