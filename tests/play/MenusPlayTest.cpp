/*
 * Plays through the menus with lines of a script and checks what the player then sees and what is
 * saved. A test first calls Begin with the player's progress and then Play with the steps, while
 * TapThrough follows a chain of buttons with a pause after each. Changes of scene are awaited with
 * WaitUntil, because they take no fixed time. The checks read the texts on screen, the windows
 * that UIManager has open and the managers that hold language and avatar.
 */
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "game/help/UIBoardWindow.h"
#include "game/lobby/LobbyEntry.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/save/CachingManager.h"
#include "game/tables/LocailManager.h"
#include "game/ui/windows/UIManager.h"
#include "support/PlayTest.h"
#include "support/WindowFlaws.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class MenusPlay : public PlayTest {
protected:
    // Gives null when no such window is active, so it can prove a window's absence as well as its
    // presence.
    template <class Window> static Window* Shown() {
        return UIManager::Instance()->FindUIWindow<Window>(Inactive::Skip);
    }

    void TapThrough(std::initializer_list<std::string_view> names) {
        for (const std::string_view name : names) Play(fmt::format("tap @{}; wait 0.5", name));
    }
};

TEST_F(MenusPlay, TheLobbyIsWholeInEachLanguageAndTheLastOneOutlastsARestart) {
    // The order matters. A language already in use asks for no confirmation, so neighbours must
    // differ and English can't come first; and the last one is what the restart at the end must
    // still show.
    const std::pair<std::string_view, std::string_view> kShopIn[] = {
        {"korean", "상점"},    {"japanese", "ショップ"},       {"chinesesimplified", "商店"},
        {"spanish", "Tienda"}, {"chinesetraditional", "商店"}, {"english", "Shop"},
        {"portuguese", "Loja"}};
    Begin("--reached 9");
    Play("enter; wait 1");
    TapThrough({"menu", "options", "language", "english"});
    EXPECT_FALSE(Shows("Change the language?"));
    // Going back instead of confirming must leave the language as it was.
    Play("tap @korean; wait 0.5; back; wait 0.5");
    EXPECT_EQ(LocailManager::Instance()->GetLanguageCode(), SystemLanguage::English);
    Play("back; wait 0.5; back; wait 0.5; back; wait 0.5"); // The list, the options and the menu.

    for (const auto& [language, shop] : kShopIn) {
        TapThrough({"menu", "options", "language", language, "confirm"});
        WaitUntil([] { return Scene() == GameSceneType::PatchScene; });
        Play("enter; wait 1");
        EXPECT_TRUE(Shows(shop)) << language;
        ASSERT_TRUE(Shown<UIWindowTopWidget>());
        for (const Ref<UIBaseWindow>& window : UIManager::Instance()->ShownWindows())
            EXPECT_THAT(FlawsOf(window->Object()), testing::IsEmpty()) << language;
    }
    Play("restart; enter; wait 1");
    EXPECT_TRUE(Shows("Loja"));
}

TEST_F(MenusPlay, ANewLanguageLeadsBackToALobbyInWhichThereIsLittleToDoYet) {
    Begin("--reached 3");
    Play("enter; lose; tap @home; enter; wait 1");
    ASSERT_EQ(Scene(), GameSceneType::LobbyScene);
    TapThrough({"menu", "options", "language", "korean", "confirm"});
    WaitUntil([] { return Scene() == GameSceneType::PatchScene; });
    // The first wait sees the patch scene come, the second sees it go. Without the first, the
    // second would be over at once, still in the old lobby.
    WaitUntil([] { return Scene() != GameSceneType::PatchScene; });
    EXPECT_EQ(Scene(), GameSceneType::LobbyScene);
}

TEST_F(MenusPlay, TheChosenAvatarShowsAtOnceAndOutlastsACrash) {
    Begin("--reached 9");
    Play("enter; wait 1");
    TapThrough({"avatar", "portrait"});
    Play("tap \"Nib\"; back; wait 1");
    const auto& icon = *Shown<UIWindowTopWidget>()->Object().FindChild("avatar/icon", Depth::Descendants);
    EXPECT_EQ(icon.Get<Picture>().GetSprite()->name, "avatar_nib");
    // The crash comes right after the choice is seen, so the avatar must have been saved by then.
    Play("crash; enter");
    EXPECT_EQ(CachingManager::Instance()->GetStandByAvatar(), 14);
}

TEST_F(MenusPlay, TheServersNoticesGreetOnceADayAndLeadToTheirPages) {
    Begin("--reached 31 --date 2027-01-05T10:00");
    // The server knows how far the player has come from the second login on.
    Play("enter; wait 2; skip 1d; restart; until \"Play\"; wait 1; tap @play");
    Play("until \"Lovely!\"; wait 1; tap @take; wait 1"); // The notices follow the day's gift.
    WaitUntil([] { return Shown<UIBoardWindow>() != nullptr; });
    Play("wait 1");
    TapThrough({"0"});
    EXPECT_TRUE(Shows("News"));
    Play("back; wait 0.5; back; wait 1");

    // Enters the lobby's greeting a second time on the same day: the notices must stay away by
    // themselves, yet open from the menu.
    LobbyEnterShowUI();
    Play("wait 1");
    EXPECT_FALSE(Shown<UIBoardWindow>());
    TapThrough({"menu", "board"});
    EXPECT_TRUE(Shown<UIBoardWindow>());
}

} // namespace
} // namespace game
