/*
 * Presses, drags and taps buttons, toggles and sliders through simulated touches and checks
 * clicks, looks and who receives a touch. Widgets are made from XML below the fixture's root;
 * touches are given in UI units and reach them by way of the input queue and the touch router.
 * ButtonTest counts clicks in mClicks, and Scroller stands in for a scrolling list or pager that
 * may take a drag away from a button inside it.
 */
#include "engine/ui/Button.h"

#include "engine/scene/Clone.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "unit/engine/ui/WidgetsTest.h"

namespace engine {
namespace {

using enum InputEvent::Kind;

// Writes down the calls it receives, in order. It claims a drag as soon as the whole way since the
// press has a part along its axis, given as a pointer to the x or y member of Vec2.
struct Scroller : Component, DragListener {
    explicit Scroller(float Vec2::* along) : axis(along) {}

    bool TakesDrag(const Touch& touch) const override { return touch.WholeDrag().*axis != 0; }
    bool IsCoasting() const override { return coasting; }
    void OnPress(const Touch&) override { story += "press "; }
    void OnDrag(const Touch&) override { story += "drag "; }
    void OnRelease(const Touch&) override { story += "release "; }

    float Vec2::* axis;
    bool coasting = false;
    std::string story;
};

class ButtonTest : public WidgetsTest {
protected:
    // Makes the XML and counts the clicks on the first active button found in it, which may be the
    // made object itself or lie deeper. The button is returned, not the outer object.
    Button& Counted(std::string_view xml) {
        Button& button = *Make(xml).FindBelow<Button>(Inactive::Skip);
        button.onClick.Add(button, [this] { ++mClicks; });
        return button;
    }

    int mClicks = 0;
};

TEST_F(ButtonTest, SquashesInTheTickOfTheTouchAndAlwaysComesBackToItsOwnScale) {
    // With game time stopped, the squash and the way back can only pass if they run on real time.
    Clock::Get().SetTimeScale(0);
    Button& button = Counted(R"(<Button use="common/button_green" scale="2"/>)");
    const Vec2 labelPlace = Named("content").Position();
    Do(Press);
    EXPECT_LT(button.Object().Scale().y, 1.95f);
    // Each press comes while the button is still on its way back. Were the scale of that moment
    // taken for its own, the button would end a little smaller after every tap.
    for (int tap = 0; tap < 3; ++tap) {
        Do(Release);
        Tick(2);
        Do(Press);
    }
    Do(Release);
    TickFor(0.3f);
    EXPECT_EQ(button.Object().Scale(), (Vec2{2, 2}));

    Do(Press);
    // The button goes away while pressed and the release reaches it no more, so it has to be back
    // to normal by the time it is switched on again.
    button.Object().EndLife();
    Do(Release);
    button.Object().SetActive(true);
    EXPECT_EQ(button.State(), ButtonState::Normal);
    EXPECT_EQ(button.Object().Scale(), (Vec2{2, 2}));
    EXPECT_EQ(Named("content").Position(), labelPlace);
}

TEST_F(ButtonTest, ADoubleTapClicksOnceAndADisabledButtonNever) {
    Button& button = Counted(R"(<Button use="common/button_green"/>)");
    const Color outline = button.GetLabel()->Effects().outlineColor;
    Tap();
    TickFor(0.15f);
    player::Tap(OnScreen({}), 0.2f);
    EXPECT_EQ(mClicks, 1);

    button.SetInteractable(false);
    // A second call must not take the dimmed outline for the usual one, or enabling could not
    // bring the old colour back.
    button.SetInteractable(false);
    Tap();
    EXPECT_EQ(mClicks, 1);
    EXPECT_NE(button.GetLabel()->ShownEffects().outlineColor, outline);
    // Cloned while disabled, the copy looks dimmed but has to know the usual colour too, since it
    // is enabled without ever having shown it.
    auto& clone = Clone(button.Object(), &mRoot).Get<Button>();
    // Moved away so that the taps in the middle still reach the original.
    clone.Object().SetPosition({0, 500});
    EXPECT_NE(clone.GetLabel()->ShownEffects().outlineColor, outline);
    clone.SetInteractable(true);
    EXPECT_EQ(clone.GetLabel()->ShownEffects().outlineColor, outline);

    button.SetInteractable(true);
    Tap();
    EXPECT_EQ(mClicks, 2);
    EXPECT_EQ(button.GetLabel()->ShownEffects().outlineColor, outline);
}

TEST_F(ButtonTest, WhatComesUnderTheFingerMissesTheSecondHalfOfADoubleTap) {
    // The button behind covers x from -400 to 0 and the first one from -20 to 80. So -10 lies on
    // both, 20 on the first alone, and -30 only on the one behind. A touch where a button has just
    // vanished is swallowed after 0.2 seconds and goes through after 0.35; elsewhere it counts at
    // once.
    const struct {
        std::string_view why;
        bool firstGoes;
        Vec2 second;
        float pause;
        int clicks;
        bool beganOverUI;
    } cases[] = {
        {"on the button behind", true, {-10, 10}, 0.2f, 0, true},
        {"on the world behind", true, {20, 0}, 0.2f, 0, true},
        {"later", true, {-10, 10}, 0.35f, 1, true},
        {"later, on the world", true, {20, 0}, 0.35f, 0, false},
        {"elsewhere", true, {-300, 0}, 0.1f, 1, true},
        {"on a neighbour that was there before", false, {-30, 0}, 0.1f, 1, true},
    };
    Counted(R"(<Button size="400,400" pos="-200,0"/>)");
    for (const auto& c : cases) {
        SCOPED_TRACE(c.why);
        mClicks = 0;
        const Ref<Button> first = Make<Button>(R"(<Button size="100,100" pos="30,0"/>)");
        // The handler holds a Ref, which is empty once the object is destroyed; the end of the
        // loop relies on that to remove the button only where it is still there.
        if (c.firstGoes) first->onClick.Add(mRoot, [first] { first->Object().Destroy(); });
        Tap();
        TickFor(c.pause);
        Do(Press, c.second);
        EXPECT_EQ(Input::Get().PrimaryTouch()->beganOverUI, c.beganOverUI);
        Do(Release, c.second);
        EXPECT_EQ(mClicks, c.clicks);
        if (first) first->Object().Destroy();
    }
}

TEST_F(ButtonTest, AHundredTapsAtOnceOnAButtonThatDestroysItself) {
    Button& button = Counted(R"(<Button use="common/button_green"/>)");
    button.onClick.Add(mRoot, [&] {
        EXPECT_EQ(Button::Current(), &button);
        button.Object().Destroy();
    });
    for (int tap = 0; tap < 100; ++tap) {
        // All touches are queued before a single tick passes, with five finger ids in turn, so
        // many are still waiting when the first click destroys the button.
        for (const InputEvent::Kind kind : {Press, Release}) Input::Get().Push({kind, OnScreen({}), tap % 5});
    }
    Tick(200);
    EXPECT_EQ(mClicks, 1);
    // The current button is set during the handler and must not remain pointing to one that is
    // gone.
    EXPECT_EQ(Button::Current(), nullptr);
}

TEST_F(ButtonTest, ASmallOneReachesFurtherButNotOverItsNeighbour) {
    Make(R"(<Object>
        <Button name="ground" size="900,900"/>
        <Button name="left" pos="-15,0" size="30,30"/>
        <Button name="right" pos="15,0" size="30,30"/>
    </Object>)");
    // The left button spans x from -30 to 0, and -55 is 25 outside it, still in reach; 65 is 35
    // beyond the right one's edge and falls to the ground. At -10 the right button is within reach
    // as well, but a button that is hit directly comes first.
    const std::pair<Vec2, std::string_view> cases[] = {
        {{-10, 0}, "left"}, {{-55, 0}, "left"}, {{55, 40}, "right"}, {{65, 0}, "ground"}};
    for (const auto& [point, name] : cases) EXPECT_EQ(TouchRouter::TopmostAt(OnScreen(point))->Object().Name(), name);
}

TEST_F(ButtonTest, InsideWhatScrollsADragCancelsThePressAndGoesToWhoTakesIt) {
    const Button& button =
        Counted(R"(<Object name="list"><Object name="pager"><Button size="900,900"/></Object></Object>)");
    auto& list = Named("list").Add<Scroller>(&Vec2::y);
    const auto& pager = Named("pager").Add<Scroller>(&Vec2::x);
    Do(Press);
    EXPECT_EQ(button.State(), ButtonState::Pressed);
    // The pager, being nearest, sees no sideways movement and leaves the drag to the list around
    // it. From then on the list keeps it, even when the next move also goes sideways, and the
    // pager just gets its release.
    Do(Move, {0, 100});
    EXPECT_EQ(button.State(), ButtonState::Normal);
    Do(Move, {100, 100});
    Do(Release, {100, 100});
    EXPECT_EQ(list.story, "press drag drag release ");
    EXPECT_EQ(pager.story, "press release ");

    // A tap on a list that is still coasting is meant for the list and must not click what lies
    // under the finger.
    list.coasting = true;
    Tap();
    EXPECT_EQ(mClicks, 0);
    list.coasting = false;
    Tap();
    EXPECT_EQ(mClicks, 1);
}

TEST_F(ButtonTest, OfAGroupOneIsOnAndItsPageShows) {
    auto& group = Make(R"(<Object>
        <ToggleGroup name="tabs" pages="#pages">
            <Toggle pos="-200,0" size="100,100"/>
            <Toggle pos="200,0" size="100,100"/>
        </ToggleGroup>
        <OneOf name="pages" shown="1"><Object name="first"/><Object name="second"/></OneOf>
    </Object>)")
                      .FindChild("tabs", Depth::Children)
                      ->Get<ToggleGroup>();
    std::vector<int> changes;
    group.onChange.Add(group, [&](int index) { changes.push_back(index); });
    // The pages ask for the second one, but the group's own selection, the first toggle, decides.
    EXPECT_TRUE(Named("first").IsActive() && !Named("second").IsActive());
    Tap({200, 0});
    Tap({200, 0});
    EXPECT_TRUE(!Named("first").IsActive() && Named("second").IsActive());
    group.Select(0);
    group.Select(7);
    // Tapping the toggle that is already on tells nothing, and neither does index 7, which does
    // not exist.
    EXPECT_EQ(changes, (std::vector{1, 0}));
    EXPECT_EQ(group.Selected(), 0);
}

TEST_F(ButtonTest, AKnobSlidesForAFingerAndJumpsForCode) {
    auto& toggle = Make<Toggle>(R"(<Toggle use="common/toggle" on="true"/>)");
    const SceneObject& knob = Named("knob");
    const float on = knob.Position().x;
    EXPECT_GT(on, 0);
    Tap();
    EXPECT_FALSE(toggle.IsOn());
    // Right after the tap the state has changed while the knob is still on its old side.
    EXPECT_GT(knob.Position().x, 0);
    TickFor(0.2f);
    EXPECT_EQ(knob.Position().x, -on);
    toggle.SetOn(true);
    EXPECT_EQ(knob.Position().x, on);
}

TEST_F(ButtonTest, ASliderTellsEachNewStepOnce) {
    auto& slider = Make<Slider>(R"(<Slider use="common/slider" size="444,44" steps="5"/>)");
    std::vector<float> told;
    slider.onChange.Add(slider, [&](float value) { told.push_back(value); });
    slider.onDragFinished.Add(slider, [&] { told.push_back(-1); });
    Do(Press, {10, 0});
    // The knob's track runs from -200 to 200 and five steps lie 0.25 apart. So 10 gives 0.525 and
    // snaps to 0.5, 90 gives 0.725 and snaps to 0.75, 110 stays at 0.75 and is not told again, and
    // 530 is held at 1. The height of 300 is off the slider, but a drag once begun goes on.
    for (const float x : {90.0f, 110.0f, 530.0f}) Do(Move, {x, 300});
    Do(Release, {530, 300});
    EXPECT_EQ(told, (std::vector<float>{0.5f, 0.75f, 1, -1}));
    EXPECT_EQ(Named("knob").Position().x, 200);

    // Not-a-number becomes 0 instead of spreading into the knob's position.
    slider.SetValue(std::numeric_limits<float>::quiet_NaN(), Notify::No);
    EXPECT_EQ(slider.Value(), 0);
    EXPECT_EQ(told.size(), 4);
}

} // namespace
} // namespace engine
