/*
 * Drives a scroll view with simulated fingers and wheel turns and checks where its content comes
 * to stand. Make() builds a scene from text, counts the view's stops in mStops and ticks once;
 * Pull(), LetGo() and Fling() then act through player input, while Tick() and TickFor() let
 * momentum and springs run. Scrolled() reads the y of the view's own object, which grows as the
 * content moves up. Pull() leaves the finger down, so LetGo() has to follow before the view can
 * settle.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/PanelSpring.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/UIRoot.h"
#include "script/Player.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

constexpr Vec2 kMiddle{540, 960};
// Content of 6000 units less a view of 600 leaves 5400 to scroll.
constexpr float kEnd = 5400;

/// One button of 6000 units in a view of 600, with a bar on the right.
constexpr std::string_view kLongButton = R"(
    <Object>
      <ScrollView name="view" verticalBar="#bar">
        <also><Panel clipping="Soft" size="400,600"/></also>
        <Button name="button" pivot="Top" pos="0,300" size="400,6000"/>
      </ScrollView>
      <ScrollBar name="bar" pos="400,0" size="16,600" thumb="#thumb" leastThumbLength="100"><Widget name="thumb"/></ScrollBar>
    </Object>)";

/// Three pages side by side, in a view that scrolls up and down.
constexpr std::string_view kPages = R"(
    <ScrollView>
      <also><Panel clipping="Soft" size="400,600"/></also>
      <Widget pivot="Top" pos="0,300" size="400,6000"/>
      <ScrollView name="view" movement="Horizontal">
        <also><Panel clipping="Soft" size="400,300"/><CenterOnChild nextPageThreshold="80"/></also>
        <Widget name="a" size="400,300"/><Widget name="b" pos="400,0" size="400,300"/><Widget name="c" pos="800,0" size="400,300"/>
      </ScrollView>
    </ScrollView>)";

class ScrollViewTest : public EngineTest {
protected:
    // mRoot must be set before Part() can search it. The outer view of kPages has no name, so
    // "view" finds the inner one there.
    void Make(std::string_view text) {
        mRoot = Instantiate(*Prefab::FromText(text), &UIRoot::Get().Object());
        mView = Part<ScrollView>("view");
        mView->onStoppedMoving = [this] { ++mStops; };
        Tick();
    }
    // The child is dereferenced unchecked, so the name has to exist in the scene that Make()
    // built.
    template <class T> T& Part(std::string_view name) const {
        return mRoot->FindChild(name, Depth::Descendants)->Get<T>();
    }
    float Scrolled() const { return mView->Object().Position().y; }

    /// Drags, and holds still until no speed is left.
    void Pull(Vec2 by, Vec2 from = kMiddle) {
        player::Do({.kind = Kind::Press, .position = from});
        player::Do({.kind = Kind::Move, .position = from + by / 2});
        player::Do({.kind = Kind::Move, .position = from + by});
        Tick(6);
    }
    static void LetGo() { player::Do({.kind = Kind::Release, .position = Input::Get().Pointer()}); }
    // A tenth of a second is six ticks, so Fling(240) lets go at 2400 units a second, or 40 a
    // tick.
    static void Fling(float up) { player::Drag(kMiddle, kMiddle + Vec2{0, up}, 0.1f); }

    Ref<SceneObject> mRoot;
    Ref<ScrollView> mView;
    int mStops = 0;
};

TEST_F(ScrollViewTest, FollowsTheFingerAlongItsMovementAndStaysAfterAPause) {
    Make(kLongButton);
    Pull({80, 200});
    LetGo();
    TickFor(1);
    // The sideways 80 of the pull is dropped, because this view moves up and down.
    EXPECT_EQ(mView->Object().Position().x, 0);
    EXPECT_NEAR(Scrolled(), 200, 0.1);
    EXPECT_EQ(mStops, 1);
}

TEST_F(ScrollViewTest, AFlingGoesOnAtTheFingersSpeedWhileGameTimeStands) {
    Make(kLongButton);
    // At scale 0 game time stands still, so whatever moves after the release runs on real time.
    Clock::Get().SetTimeScale(0);
    Fling(240);
    const float before = Scrolled();
    Tick();
    EXPECT_NEAR(Scrolled() - before, 40, 3);
    EXPECT_EQ(mStops, 0);
    TickFor(4);
    EXPECT_GT(Scrolled(), 1000);
    EXPECT_EQ(mStops, 1);
}

TEST_F(ScrollViewTest, APullPastTheEndYieldsLessAndLessAndSpringsBack) {
    Make(kLongButton);
    Pull({0, -300});
    const float first = -Scrolled();
    player::Do({.kind = Kind::Move, .position = kMiddle - Vec2{0, 600}});
    EXPECT_GT(first, 100);
    EXPECT_LT(first, 200);
    // The finger went another 300, as far as before, but the content must follow by less than four
    // fifths of the first yield.
    EXPECT_LT(-Scrolled() - first, first * 0.8f);

    // Back at 300 the content must stand where it first stood at 300: the yield depends on how far
    // the finger is, not on the way it took.
    player::Do({.kind = Kind::Move, .position = kMiddle - Vec2{0, 300}});
    EXPECT_NEAR(-Scrolled(), first, 0.1) << "it sticks to the finger on the way back";
    Tick(6);
    LetGo();
    TickFor(0.8f);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollViewTest, AFlingBouncesAtTheEnd) {
    Make(kLongButton);
    // Starts at 4900, so the drag itself reaches 5300 and momentum has to carry the content over
    // the end at 5400.
    mView->MoveRelative({0, kEnd - 500});
    Fling(400);
    EXPECT_TRUE(TickUntil([&] { return Scrolled() > kEnd + 50; }, 1));
    TickFor(1);
    EXPECT_NEAR(Scrolled(), kEnd, 0.01);
    // Overshooting and coming back count as one movement, with a single stop at its end.
    EXPECT_EQ(mStops, 1);
}

TEST_F(ScrollViewTest, NeitherADragNorTheTouchThatStopsItIsAClick) {
    Make(kLongButton);
    auto& button = Part<Button>("button");
    int clicks = 0;
    button.onClick.Add(button, [&] { ++clicks; });

    Pull({0, 100});
    // The finger is still down here: scrolling has already taken the press away from the button.
    EXPECT_EQ(button.State(), ButtonState::Normal);
    LetGo();
    Fling(240);
    const float caught = Scrolled();
    player::Tap(kMiddle);
    TickFor(1);
    // Compared exactly, since the touch has to stop the content at once, without a last bit of
    // momentum.
    EXPECT_EQ(Scrolled(), caught);
    EXPECT_EQ(clicks, 0);

    // Now that the content rests, the same tap is a click again.
    player::Tap(kMiddle);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, NotchesOfTheWheelAddUpAndEndWithTheContent) {
    Make(kLongButton);
    const auto turn = [](float notches) { player::Do({.kind = Kind::Wheel, .position = kMiddle, .amount = notches}); };
    turn(-1);
    TickFor(1);
    const float notch = Scrolled();
    // Two notches with no tick between them: the second has to add to the first one's goal, not
    // start from where the content still stands.
    turn(-1);
    turn(-1);
    TickFor(1);
    EXPECT_GT(notch, 0);
    EXPECT_NEAR(Scrolled(), 3 * notch, 0.1);
    // Far more notches than there is content above, so the view must stop at 0 without staying
    // past it.
    turn(50);
    TickFor(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollViewTest, ShortContentRestsAtTheTop) {
    Make(kLongButton);
    // 200 units in a view of 600 leave nothing to scroll, which also switches the thumb off.
    Part<Button>("button").SetHeight(200);
    Pull({0, -150});
    LetGo();
    TickFor(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
    EXPECT_FALSE(Part<Widget>("thumb").IsRunning());
}

TEST_F(ScrollViewTest, TheBarMirrorsItAndItsThumbMovesIt) {
    Make(kLongButton);
    mView->MoveRelative({0, kEnd / 2});
    Tick();
    EXPECT_NEAR(Part<ScrollBar>("bar").Value(), 0.5, 0.001);
    // The bar's size is the visible share, 600 / 6000 = 0.1.
    EXPECT_NEAR(Part<ScrollBar>("bar").BarSize(), 0.1, 0.001);

    // A tenth of the bar would be 60 units, but leastThumbLength makes the thumb 100 and leaves
    // 500 to travel. 125 down is a quarter of that, so the value goes from 0.5 to 0.75.
    Pull({0, -125}, kMiddle + Vec2{400, 0});
    EXPECT_NEAR(Scrolled(), kEnd * 0.75f, 1);
}

TEST_F(ScrollViewTest, HiddenUnderTheFingerItComesBackFromItsPull) {
    Make(kLongButton);
    Pull({0, -300});
    mRoot->SetActive(false);
    // The release comes while the view is inactive, so the spring back can't depend on the view
    // hearing of it.
    LetGo();
    mRoot->SetActive(true);
    TickFor(1);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollViewTest, ASpringTakesOverFromMomentumAndMayBeBegunAnewWhenItFinishes) {
    Make(kLongButton);
    Fling(240);
    // The spring's goal has to replace the fling's momentum, or the content wouldn't stand at
    // exactly 100 when the spring finishes.
    PanelSpring::Begin(mView->Object(), {0, 100}, 10).onFinished = [&] {
        ASSERT_NE(PanelSpring::Current(), nullptr);
        EXPECT_EQ(Scrolled(), 100);
        // The new spring must not inherit this listener: it would run again at 700 and fail its
        // check for 100.
        PanelSpring::Begin(mView->Object(), {0, 700}, 10);
    };
    TickFor(3);
    EXPECT_EQ(Scrolled(), 700);
    // The fling and both springs follow each other without a rest, so they make one stop.
    EXPECT_EQ(mStops, 1);
}

TEST_F(ScrollViewTest, PagesTurnOneAtATimeAndOnlyPastTheThreshold) {
    Make(kPages);
    const struct {
        float drag;
        std::string_view page;
        float position;
    } steps[] = {{100, "a", 0},     {-60, "a", 0},     {-100, "b", -400},
                 {-700, "c", -800}, {-100, "c", -800}, {700, "b", -400}};
    for (const auto& step : steps) {
        Pull({step.drag, 0});
        LetGo();
        TickFor(1.5f);
        EXPECT_EQ(Part<CenterOnChild>("view").CenteredObject()->Name(), step.page) << step.drag;
        EXPECT_NEAR(mView->Object().Position().x, step.position, 0.01) << step.drag;
    }
}

TEST_F(ScrollViewTest, OfTwoNestedViewsTheOneThatGoesThatWayMoves) {
    Make(kPages);
    // Mostly upward, so the outer view, which is mRoot here, takes the whole drag and the inner
    // one doesn't move sideways.
    Pull({-30, 200});
    EXPECT_NEAR(mRoot->Position().y, 200, 0.1);
    EXPECT_NEAR(mView->Object().Position().x, 0, 0.01);
    LetGo();
    // The inner view went up 200 with the outer content, so the finger has to go down 200 higher
    // to hit it.
    Pull({-200, 30}, kMiddle + Vec2{0, 200});
    EXPECT_NEAR(mRoot->Position().y, 200, 0.1);
    EXPECT_NEAR(mView->Object().Position().x, -200, 0.1);
}

} // namespace
} // namespace engine
