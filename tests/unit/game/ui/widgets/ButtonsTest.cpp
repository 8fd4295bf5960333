#include "engine/audio/SilentSpeaker.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/ui/UIServices.h"
#include "game/ui/spare/UICustomToggle.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/widgets/UICustomToggleObject.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

// Counts the errors that a player would be shown.
struct Account : UIServices {
    void ShowNetworkError() override { ++errors; }

    int errors = 0;
};

class GameButtonsTest : public WidgetTest {
protected:
    template <class T = Button> T& MakeCounted(std::string_view xml) {
        T& button = Make<T>(xml);
        button.onClick.Add(button, [this] { ++mClicks; });
        return button;
    }

    static int Sounds() { return static_cast<int>(SilentSpeaker::Get().Starts().size()); }

    int mClicks = 0;
};

TEST_F(GameButtonsTest, WhatTheKitHasToTapSoundsOnce) {
    for (const auto& [name, sound] :
         {std::pair{"button_red", "ui/click"}, {"close", "ui/click"}, {"toggle", "ui/toggle"}, {"tab", "ui/page"}}) {
        // Forgets the starts of the round before, so that the count belongs to this button alone.
        SilentSpeaker::Get().Forget();
        Button& button = Make<Button>(fmt::format(R"(<Button use="common/{}"/>)", name));
        // A button that added its sound handler on each activation would sound twice after this.
        button.Object().SetActive(false);
        button.Object().SetActive(true);
        player::Tap(kMiddle);
        EXPECT_EQ(SilentSpeaker::Get().Count(sound), 1) << name;
        button.Object().Destroy();
        TickFor(0.5f);
    }
}

TEST_F(GameButtonsTest, StrayClicksDoNothingAndMakeNoSound) {
    Button& button = MakeCounted(R"(<Button use="common/button_green"/>)");
    // The second mouse button must not count as a click.
    for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
        player::Do({.kind = kind, .position = kMiddle, .touch = kRightMouseButton});
    }
    Button& other = Make<Button>(R"(<UICustomButton pos="0,500"/>)");
    // A click made by code while another button's click is being handled is dropped.
    other.onClick.Add(other, [&] { button.Click(); });
    other.Click();
    button.SetInteractable(false);
    button.Click();
    EXPECT_EQ(mClicks, 0);
    EXPECT_EQ(Sounds(), 0);
}

TEST_F(GameButtonsTest, AButtonMayDestroyItselfAndStillSounds) {
    Button& button = Make<Button>(R"(<Button use="common/button_green"/>)");
    // The sound has to start even though the button is gone once its own handler has run.
    button.onClick.Add(button, [&] { button.Object().Destroy(); });
    player::Tap(kMiddle);
    EXPECT_EQ(Sounds(), 1);
}

TEST_F(GameButtonsTest, OfflineHidesTheAlarmAndTakesTheClickWhileThereIsNoSession) {
    UIServices::Install(std::make_unique<Account>());
    // UIServices owns the account, so the test keeps just a reference for reading the count.
    auto& account = static_cast<Account&>(UIServices::Current());
    auto& button = MakeCounted<UICustomBadgeButton>(R"(<Button use="common/badge_button" mOfflineBadge="#offline"/>)");
    button.SetAlarm(true);
    // Without a session the click is spent on the network error and does not reach the handler.
    // The alarm is set but stays hidden behind the offline badge.
    button.Click();
    EXPECT_EQ(Shown(), "icon offline");
    EXPECT_EQ(std::pair(mClicks, account.errors), std::pair(0, 1));

    LoginState::Set({.loggedIn = true, .hasSession = true});
    // Changing the login state alone is not relied on here: activating the button again makes it
    // look anew.
    button.Object().SetActive(false);
    button.Object().SetActive(true);
    button.Click();
    EXPECT_EQ(Shown(), "icon alarm");
    EXPECT_EQ(std::pair(mClicks, account.errors), std::pair(1, 1));

    for (const bool hasSession : {false, true}) {
        LoginState::Set({.loggedIn = true, .hasSession = hasSession});
        // This time the event does it, with the button left active.
        UIEvent::Invoke<EventLocalMode>();
        EXPECT_EQ(Shown(), hasSession ? "icon alarm" : "icon offline");
    }
}

TEST_F(GameButtonsTest, WithoutAnOfflineBadgeItNeedsNoServer) {
    UIServices::Install(std::make_unique<Account>());
    Button& button = MakeCounted(R"(<Button use="common/badge_button"/>)");
    // The event must also be harmless to a button that has no offline badge to show.
    UIEvent::Invoke<EventLocalMode>();
    button.Click();
    EXPECT_EQ(mClicks, 1);
}

TEST_F(GameButtonsTest, ToggleObjectsShowTheListOfTheirState) {
    // "off" sits in slot 1 and slot 0 stays unset, so the lists have to cope with gaps.
    auto& toggle = Make<UICustomToggleObject3>(R"(<UICustomToggleObject3>
        <Object name="on" bind="mActivate[0]"/><Object name="off" bind="mDeactivate[1]"/>
        <Object name="done" bind="mComplete[0]"/></UICustomToggleObject3>)");
    // Until a state is set, the objects stay as the template made them, all visible.
    EXPECT_EQ(Shown(), "on off done");
    // Complete wins over active, so both rows with complete set show "done".
    for (const auto& [active, complete, shown] :
         {std::tuple{true, false, "on"}, {true, true, "done"}, {false, true, "done"}, {false, false, "off"}}) {
        toggle.SetToggleActive(active);
        toggle.SetToggleComplete(complete);
        EXPECT_EQ(Shown(), shown);
    }
    toggle.SetDisableAll();
    EXPECT_EQ(Shown(), "");
    // The last state was inactive, and hiding everything did not change that, so toggling leads to
    // "on".
    toggle.Toggle();
    EXPECT_EQ(Shown(), "on");
}

TEST_F(GameButtonsTest, TheColouringToggleObeysCodeOnly) {
    auto& toggle = Make<UICustomToggle>(R"(<UICustomToggle size="200,200" mGlobalColor="#ff0000">
        <Picture name="icon" color="#0000ff"/></UICustomToggle>)");
    Widget& icon = Child("icon").Get<Widget>();
    toggle.ReplaceWidget(std::array{&icon});
    player::Tap(kMiddle);
    // The tap lands on the toggle but must not switch it.
    EXPECT_FALSE(toggle.IsOn());
    toggle.Set(true);
    EXPECT_EQ(icon.GetColor(), Color(1, 0, 0, 1));
    // The icon's own blue was remembered before the red covered it, and comes back.
    toggle.Set(false);
    EXPECT_EQ(icon.GetColor(), Color(0, 0, 1, 1));
}

} // namespace
} // namespace game
