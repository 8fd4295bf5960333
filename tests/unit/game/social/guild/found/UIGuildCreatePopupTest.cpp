/*
 * Plays the life of a guild through its popups against the test server: founding it, renaming it,
 * changing its settings and losing it. The tests fill fields, tap buttons and let time run, then
 * read the outcome from GuildManager, the save and the texts on screen. Time has to run after a
 * request, since nothing has changed until the answer has come. A table of numbers at the end
 * checks StepJoinLv on its own, with neither popup nor server.
 */
#include "game/social/guild/found/UIGuildCreatePopup.h"

#include "engine/ui/TextField.h"
#include "game/frame/LoginState.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/save/Settings.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/found/UIGuildNameChangePopup.h"
#include "game/social/guild/found/UIGuildSettingPopup.h"
#include "game/social/guild/found/UIWindowGuild_BadgeList.h"
#include "game/tables/rows/TextRows.h"
#include "game/ui/list/UIListView.h"
#include "support/AccountTest.h"

namespace game {
namespace {

class UIGuildCreatePopupTest : public AccountTest {
protected:
    // teamStart is set to 0 before the login, so the player signs in to a server that already has
    // it. The gold is there for founding a guild and the diamonds for renaming it. A failed login
    // is only reported here, because the ASSERT macros of GoogleTest can't be used in a
    // constructor.
    UIGuildCreatePopupTest() {
        Server().Content().contents.teamStart = 0;
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Save().AddItem(GoodsType::Gold, 5000);
        Save().AddItem(GoodsType::Diamond, 100);
    }

    static const GuildData& MyGuild() { return GuildManager::Instance()->GetMyGuildData(); }
    static bool Says(TextId text) { return Shows(TextTables::GetText(text)); }

    template <class Popup> Popup& OpenPopup() {
        Popup& popup = *Windows().OpenModalWindow<Popup>();
        Settle();
        return popup;
    }
    static void Type(const Component& popup, std::string_view field, std::string_view words) {
        PartOf(popup, field).Get<TextField>().SetText(words);
    }
    // Picks the second badge of the list, which is why the founding test expects badge 2. The wait
    // before the tap gives the list time to appear, and the one after it lets the choice get back
    // to the popup.
    void ChooseBadge(const Component& popup) {
        Tap(popup, "badge");
        Settle();
        const UIListView& badges = PartOf(*Shown<UIWindowGuild_BadgeList>(), "list").Get<UIListView>();
        player::Tap(ScreenPointOf(*badges.GetItemObject(1)));
        Settle();
    }
    // The 0.6 seconds are enough for an undelayed answer to arrive. A test that delays the answer
    // for longer can press again while the first request is still open.
    void Press(const Component& popup, std::string_view button) {
        Tap(popup, button);
        TickFor(0.6f);
    }
};

TEST_F(UIGuildCreatePopupTest, AFounderChoosesAllThatTheGuildIsLike) {
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    // The spaces at both ends are dropped: the guild is expected to be called "Button Club".
    Type(popup, "name_field", " Button Club ");
    Type(popup, "motto_field", "Raid on Friday!");
    ChooseBadge(popup);
    Tap(popup, "join_type");
    Tap(popup, "plus_10");
    Tap(popup, "language");
    Settle();
    Tap(popup, "spanish");
    Settle();
    Press(popup, "found");
    EXPECT_TRUE(popup.IsClose());
    EXPECT_TRUE(GuildManager::Instance()->IsMyGuildLeader());
    EXPECT_EQ(MyGuild().name, "Button Club");
    EXPECT_EQ(MyGuild().memo, "Raid on Friday!");
    EXPECT_EQ(MyGuild().badge, 2);
    EXPECT_EQ(MyGuild().joinType, 1);
    EXPECT_EQ(MyGuild().joinLv, GuildManager::GetGuildJoinMinLv() + 10);
    EXPECT_EQ(MyGuild().language, 5);
}

TEST_F(UIGuildCreatePopupTest, AFounderWhoMissedTheAnswerGetsTheGuildWithTheNextTry) {
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    Type(popup, "name_field", "Button Club");
    ChooseBadge(popup);
    Server().FailOnce(GetPacketName<RSGuildCreatePacketBody>(), {.kind = Fault::Kind::Lose});
    Press(popup, "found");
    ASSERT_TRUE(TickUntil([] { return Shown<UINetworkErrorPopup>() != nullptr; }, 60));
    // Closes the error and waits for a session before the second try. The founding popup has
    // stayed open with its name and badge, so nothing is typed again.
    PressBack();
    EXPECT_TRUE(TickUntil([] { return LoginState::Current().hasSession; }));
    Settle();
    Press(popup, "found");
    EXPECT_EQ(MyGuild().name, "Button Club");
    EXPECT_TRUE(popup.IsClose());
}

TEST_F(UIGuildCreatePopupTest, WithoutASessionTheButtonSaysSo) {
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    Type(popup, "name_field", "Button Club");
    ChooseBadge(popup);
    // Only loggedIn is named, so the other fields fall back to their defaults and the player is
    // left without a session.
    LoginState::Set({.loggedIn = true});
    Press(popup, "found");
    EXPECT_TRUE(Shown<UINetworkErrorPopup>());
    EXPECT_FALSE(UIIndicator::IsIndicate());
}

TEST_F(UIGuildCreatePopupTest, ANameThatWontDoIsRefusedBeforeThePlayerPays) {
    const std::string forbidden = (*TableStore::Rows<FilterTable>().begin())->text;
    const int64_t gold = Save().GetGoldCount();
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    Type(popup, "name_field", "Button Club");
    // The name is fine here, so the missing badge alone can stop the founding. The badge is chosen
    // afterwards, so that the cases below can fail only for their names.
    Press(popup, "found");
    EXPECT_TRUE(Says(TextId::GuildBadgeMissing));
    ChooseBadge(popup);

    const struct {
        std::string name;
        std::string words;
    } kCases[] = {
        {"   ", std::string(TextTables::GetText(TextId::GuildNameMissing))},
        {"Club 😀", std::string(TextTables::GetText(TextId::NameUnreadable))},
        {"ลูมี่", std::string(TextTables::GetText(TextId::NameUnreadable))},
        {"My" + forbidden, "(" + forbidden + ")"},
    };
    for (const auto& [name, words] : kCases) {
        Type(popup, "name_field", name);
        Press(popup, "found");
        EXPECT_TRUE(Shows(words)) << name;
        // Lets the message go before the next case. The second and third names expect the same
        // text, so a message left over from one would let the other pass.
        TickFor(2);
    }
    EXPECT_EQ(MyGuild().id, 0);
    EXPECT_EQ(Save().GetGoldCount(), gold);
}

TEST_F(UIGuildCreatePopupTest, AnIdeographicSpaceCantBeTyped) {
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    Type(popup, "name_field", "Button ");
    // The new text is turned down as a whole rather than stripped of the wide space, so the field
    // keeps what it held before.
    Type(popup, "name_field", "Button\u3000Club");
    EXPECT_EQ(PartOf(popup, "name_field").Get<TextField>().Text(), "Button ");
}

TEST_F(UIGuildCreatePopupTest, ItsLeaderRenamesItForAPriceAndChangesTheRestForFree) {
    auto& create = OpenPopup<UIGuildCreatePopup>();
    Type(create, "name_field", "Button Club");
    ChooseBadge(create);
    Press(create, "found");

    auto& settings = OpenPopup<UIGuildSettingPopup>();
    const int64_t diamonds = Save().GetDiamondCount();
    Press(settings, "rename");
    auto& rename = *Shown<UIGuildNameChangePopup>();
    Type(rename, "name_field", "<b>\"Zip\"</b>");
    // The answer takes 2 seconds and each press lets 0.6 pass, so the second press comes while the
    // first is still unanswered. Just one price may be paid.
    Server().FailOnce(GetPacketName<RSGuildNameChangePacketBody>(), {.delay = 2});
    Press(rename, "pay");
    Press(rename, "pay"); // Out of impatience.
    TickFor(3);
    EXPECT_EQ(Save().GetDiamondCount(), diamonds - Settings().teamNameChangeCost[1]);
    EXPECT_TRUE(Shows("<b>\"Zip\"</b>"));

    // This popup was opened under the old name. Saving the motto must not bring "Button Club"
    // back, which the last check makes sure of.
    Type(settings, "motto_field", "Hello");
    Press(settings, "save");
    EXPECT_TRUE(settings.IsClose());
    EXPECT_EQ(MyGuild().memo, "Hello");
    EXPECT_EQ(MyGuild().name, "<b>\"Zip\"</b>");
}

TEST_F(UIGuildCreatePopupTest, NothingCanBeChangedOnceTheGuildIsLost) {
    RequestGuildCreate({.name = "Button Club", .badge = 1}, {});
    ASSERT_TRUE(TickUntil([] { return MyGuild().id > 0; }));
    Press(OpenPopup<UIGuildSettingPopup>(), "rename");
    ASSERT_TRUE(Shown<UIGuildNameChangePopup>());
    // The guild is left while both popups are open, one above the other, and both have to close
    // without a tap.
    RequestGuildWithdraw({});
    TickFor(1);
    EXPECT_FALSE(Shown<UIGuildNameChangePopup>());
    EXPECT_FALSE(Shown<UIGuildSettingPopup>());
}

TEST_F(UIGuildCreatePopupTest, TheBackKeyFirstClosesTheLanguages) {
    auto& popup = OpenPopup<UIGuildCreatePopup>();
    Tap(popup, "language");
    Settle();
    PressBack();
    Settle();
    EXPECT_FALSE(PartOf(popup, "languages").IsActive());
    EXPECT_FALSE(popup.IsClose()) << "all that was chosen would be lost";
    PressBack();
    EXPECT_TRUE(popup.IsClose());
}

TEST(StepJoinLv, StaysWithinTheOpenStages) {
    const struct {
        // A step is held between least and most: 115 + 10 gives 125, cut to 120. With most at 0
        // there is no upper limit, so 125 stays. 35 - 10 gives 25, raised to 30. If most lies
        // below least, as 20 does below 30, least wins.
        int joinLv, steps, least, most, stepped;
    } kCases[] = {{115, 10, 30, 120, 120}, {115, 10, 30, 0, 125}, {35, -10, 30, 0, 30}, {30, 1, 30, 20, 30}};
    for (const auto& [joinLv, steps, least, most, stepped] : kCases)
        EXPECT_EQ(StepJoinLv(joinLv, steps, least, most), stepped) << joinLv << " " << steps;
}

} // namespace
} // namespace game
