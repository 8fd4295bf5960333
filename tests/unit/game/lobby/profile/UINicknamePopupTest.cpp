/*
 * Checks how a nickname is changed: what the field lets through, which names are refused, what a
 * change costs and what happens without a session, a server or the full fonts. OpenFromProfile
 * takes the player's way through the profile. Ask then types a name and taps a button, "confirm"
 * for a free change and "pay" for one that costs diamonds. The results are read from toasts, the
 * save and the server's account.
 */
#include "game/lobby/profile/UINicknamePopup.h"

#include "engine/ui/TextField.h"
#include "game/lobby/profile/UIWindowMyProfile.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/patch/PatchManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"

namespace game {
namespace {

class UINicknamePopupTest : public AccountTest {
protected:
    UINicknamePopup& OpenFromProfile() {
        const UIWindowMyProfile& profile = *Windows().OpenModalWindow<UIWindowMyProfile>();
        Settle();
        Tap(profile, "rename");
        Settle();
        return *Shown<UINicknamePopup>();
    }

    // Looked up at each call, because a test may open several popups and a kept reference would
    // outlive its window.
    static TextField& Field() { return PartOf(*Shown<UINicknamePopup>(), "name_field").Get<TextField>(); }

    void Ask(std::string_view name, std::string_view button) {
        Field().SetText(name);
        Tap(*Shown<UINicknamePopup>(), button);
        Settle();
    }
};

TEST_F(UINicknamePopupTest, TheFirstChangeIsFreeAndTheNextIsPaidOnceHoweverSlowTheServer) {
    LogIn();
    const int64_t diamonds = Save().GetDiamondCount();
    OpenFromProfile();
    EXPECT_TRUE(Shows("Free changes left: 1"));
    Ask("Woolly", "confirm");
    EXPECT_TRUE(Shows("Your nickname has been changed."));
    EXPECT_EQ(TextOf(*Shown<UIWindowMyProfile>(), "nickname"), "Woolly");
    EXPECT_EQ(Save().GetDiamondCount(), diamonds);
    Shown<UIWindowDialogCommon>()->Close();

    OpenFromProfile();
    // The answer comes two seconds late, which leaves time to submit the same name again while the
    // first request is still under way.
    Server().FailOnce("RSUserNameChangePacketBody", {.delay = 2});
    Ask("Fluffy", "pay");
    TickFor(0.3f);
    Field().Submit();
    TickFor(4);
    EXPECT_TRUE(Shows("for 10 diamonds"));
    // The price is 10. If the second submit had counted, 20 would be gone.
    EXPECT_EQ(Save().GetDiamondCount(), diamonds - 10);
    EXPECT_EQ(Server().AccountOf(LoginState::Current().userKey)->name, "Fluffy");
    Shown<UIWindowDialogCommon>()->Close();

    // Leaves 9 diamonds, one fewer than the price.
    Save().AddItem(GoodsType::Diamond, 9 - Save().GetDiamondCount());
    OpenFromProfile();
    Ask("Curly", "pay");
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NotEnoughDiamonds)));
    EXPECT_EQ(Save().GetUserName(), "Fluffy");
}

TEST_F(UINicknamePopupTest, AnUnfitNameEndsInAToastAndChangesNothing) {
    LogIn();
    const std::string name = Save().GetUserName();
    const std::pair<std::string, WindowText> kCases[] = {
        {"🐑🐑", TextId::NicknameEmpty},      {"   ", TextId::NicknameEmpty}, {"　", TextId::NicknameEmpty},
        {name, TextId::NicknameUnchanged},    {"OhSHITs", "used.(shit)"},     {"[ff0000]Red", TextId::NicknameTaken},
        {"'; DROP\"", TextId::NicknameTaken}, {"ลูมี่", TextId::NameUnreadable}}; // None of our fonts has Thai.
    const UINicknamePopup& popup = OpenFromProfile();
    for (const auto& [typed, toast] : kCases) {
        Ask(typed, "confirm");
        EXPECT_TRUE(Shows(toast.words)) << typed;
        // Lets the toast go, so that it cannot pass for the next one when two cases in a row
        // expect the same words.
        TickFor(1.5f);
    }
    EXPECT_FALSE(popup.IsClose());
    EXPECT_EQ(Save().GetUserName(), name);
    // A refused name must not use up the free change.
    EXPECT_TRUE(Save().IsNickNameChangeFree());
}

TEST_F(UINicknamePopupTest, TheLineHoldsWhatOthersWillSee) {
    LogIn();
    OpenFromProfile();
    const std::pair<std::string, std::string> cases[] = {
        {"Lady\u3000Pip🐑", "Lady Pip"},
        {"Mia⭐", "Mia"},
        {"⭐Mi⭐a", "Mia"},
        {"♥\ufe0fMia", "♥Mia"},
        {"Zoe\u0308", "Zoë"},
        {"Mia\u200b", "Mia"},
        {"Дар'я", "Дар’я"},
    };
    for (const auto& [typed, name] : cases) {
        Field().SetText(typed);
        EXPECT_EQ(Field().Text(), name) << typed;
    }
}

TEST_F(UINicknamePopupTest, WhileTheWholeFontsAreOnTheirWayANameThatNeedsThemWaits) {
    LogIn();
    PatchManager::Instance()->FetchBuiltInFrom("http://loft/built-in/");
    OpenFromProfile();
    Ask("ลูมี่", "confirm");
    // The same name is refused as unreadable once it is certain that no font has it. While fonts
    // are still being fetched, the player is only asked to wait.
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::NotReadyYet)));
    EXPECT_TRUE(Save().IsNickNameChangeFree());
}

TEST_F(UINicknamePopupTest, WithoutAConnectionAFreeChangeHasNoPrice) {
    LogIn();
    // With no diamonds left, a popup that mistook the free change for a paid one would complain
    // about them and not about the connection.
    Save().AddItem(GoodsType::Diamond, -Save().GetDiamondCount());
    Server().Stop();
    Settle();
    OpenFromProfile();
    EXPECT_TRUE(Shows("Free changes left: 1"));
    Ask("Woolly", "confirm");
    EXPECT_TRUE(Shown<UINetworkErrorPopup>());
}

TEST_F(UINicknamePopupTest, WhoIsLoggedOutIsOfferedTheLogin) {
    const UIWindowMyProfile& profile = *Windows().OpenModalWindow<UIWindowMyProfile>();
    Settle();
    EXPECT_FALSE(PartOf(profile, "free").IsActive());
    Tap(profile, "rename");
    Settle();
    EXPECT_FALSE(Shown<UINicknamePopup>());
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::GoToLoginQuestion)));
}

} // namespace
} // namespace game
