/*
 * Checks the menu that opens from the top bar: which entries are locked, what their toasts say,
 * and whether a new avatar reaches each place that shows it. OpenMenuAfter goes through the lobby
 * and the bar as a player would, and TapShows taps an entry and looks for the expected text.
 */
#include "game/lobby/UIWindowMenu.h"

#include "engine/net/Network.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "support/LobbyTest.h"
#include "support/ScriptedServer.h"

namespace game {
namespace {

class UIWindowMenuTest : public LobbyTest {
protected:
    const UIWindowMenu& OpenMenuAfter(int clearedStage) {
        OpenLobbyAfter(clearedStage);
        Tap(Bar(), "menu");
        Settle();
        // The pointer is followed unchecked, so the menu must be open by now.
        return *Windows().FindUIWindow<UIWindowMenu>(Inactive::Skip);
    }

    bool TapShows(const UIWindowMenu& menu, std::string_view entry, TextId text) {
        // Without this wait, a text left over from the tap before could pass for the new one.
        TickFor(1.5f); // The last toast goes.
        Tap(menu, entry);
        Settle();
        return Shows(TextTables::GetText(text));
    }
};

TEST_F(UIWindowMenuTest, ProfileAndBoardWaitForTheProgressGate) {
    const UIWindowMenu& menu = OpenMenuAfter(10006);
    EXPECT_FALSE(UIWindowMenu::HasNews());
    EXPECT_TRUE(IsShown(menu, "profile_lock"));
    EXPECT_FALSE(IsShown(menu, "attendance/alarm") || IsShown(menu, "profile/alarm") || IsShown(Bar(), "avatar/alarm"));
    EXPECT_TRUE(TapShows(menu, "profile", TextId::NotOpenYet));
    EXPECT_TRUE(TapShows(menu, "board", TextId::NotOpenYet));
    EXPECT_FALSE(Windows().FindUIWindow<UIWindowMyProfile>(Inactive::Skip));
}

TEST_F(UIWindowMenuTest, TheAvatarThatThePlayerChoosesShowsEverywhere) {
    const UIWindowMenu& menu = OpenMenuAfter(10007);
    Tap(menu, "profile");
    Settle();
    const UIWindowMyProfile& profile = *Shown<UIWindowMyProfile>();
    Tap(profile, "edit");
    Settle();
    ASSERT_TRUE(player::TapWords("Tuck"));
    Settle();
    const auto shownBy = [](const Component& window, std::string_view picture) {
        return PartOf(window, picture).Get<Picture>().GetSprite()->name;
    };
    // The menu and the bar stay open during the change, so they have to take over the new sprite
    // without being opened again.
    EXPECT_EQ(shownBy(profile, "face"), "avatar_tuck");
    EXPECT_EQ(shownBy(menu, "profile/face/picture"), "avatar_tuck");
    EXPECT_EQ(shownBy(Bar(), "avatar/icon"), "avatar_tuck");
}

TEST_F(UIWindowMenuTest, BehindTheGateTheBoardSaysWhyItStaysShut) {
    const UIWindowMenu& menu = OpenMenuAfter(10007);
    EXPECT_FALSE(IsShown(menu, "profile_lock"));
    EXPECT_TRUE(IsShown(menu, "profile/alarm"));
    // With a server that has no notices and then with no server at all, the same entry must give
    // two different reasons.
    Network::Get().Install(std::make_shared<ScriptedServer>());
    EXPECT_TRUE(TapShows(menu, "board", TextId::NoNotices));
    Network::Get().Install(nullptr);
    EXPECT_TRUE(TapShows(menu, "board", TextId::NoConnectionTitle));
}

} // namespace
} // namespace game
