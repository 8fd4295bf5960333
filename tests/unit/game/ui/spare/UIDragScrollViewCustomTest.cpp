/*
 * Sends wheel, touch and mouse input to a scroll view that can also zoom, then reads its scale and
 * the place of a marked spot. The spot starts in the middle of the view, so any distance from
 * there shows an unwanted shift or a wanted drag. Each test makes its own view, and the zooms by
 * code and by screen size are called directly.
 */
#include "game/ui/spare/UIDragScrollViewCustom.h"

#include "engine/device/Screen.h"
#include "engine/ui/ScrollView.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using Kind = InputEvent::Kind;

class UIDragScrollViewCustomTest : public WidgetTest {
protected:
    UIDragScrollViewCustom& MakeView(std::string_view attributes = "") {
        // The root lies at (200, 100) and the spot at (-200, -100) within it, which puts the spot
        // in the middle but away from the root's own origin. A zoom that scaled the root without
        // moving it would therefore push the spot aside.
        return Make<UIDragScrollViewCustom>(fmt::format(R"(
            <UIDragScrollViewCustom scrollView="#view" mScaleRoot="#root" {}>
              <also><HitBox size="800,800"/></also>
              <ScrollView name="view" touchable="false" movement="Unrestricted">
                <also><Panel clipping="Soft" size="800,800"/></also>
                <Picture name="root" sprite="white" size="4000,4000" pos="200,100"><Object name="spot" pos="-200,-100"/></Picture>
              </ScrollView>
            </UIDragScrollViewCustom>)",
                                                        attributes));
    }

    /// In UI units from the middle of the view, where it begins.
    Vec2 Spot() { return Child("spot").WorldPosition() * kUIUnitsPerWorldUnit; }
};

TEST_F(UIDragScrollViewCustomTest, TheWheelZoomsAroundTheMiddleInsteadOfScrolling) {
    const UIDragScrollViewCustom& view = MakeView();
    Tick();
    player::Do({.kind = Kind::Wheel, .position = kMiddle, .amount = 1});
    TickFor(1);
    EXPECT_FLOAT_EQ(view.CurScale(), 1.05f);
    EXPECT_LT(Spot().Length(), 0.5f);
}

TEST_F(UIDragScrollViewCustomTest, TwoFingersZoomOnceATickUpToTheLimitAndDragNothing) {
    const UIDragScrollViewCustom& view = MakeView("mPinchMultiplier='0.001'");
    const auto putFingers = [](Kind kind, float apart) {
        // The first finger's event is only queued, so it already waits when player::Do() sends the
        // second's.
        Input::Get().Push({.kind = kind, .position = kMiddle - Vec2{50, 0}, .touch = 0});
        player::Do({.kind = kind, .position = kMiddle + Vec2{apart - 50, 0}, .touch = 1});
    };
    Tick();
    putFingers(Kind::Press, 100);
    // The fingers part by 100 more, and 100 * 0.001 raises the scale from 1 to 1.1.
    putFingers(Kind::Move, 200);
    EXPECT_NEAR(view.CurScale(), 1.1f, 0.001f);
    // Another 700 would make 1.8, but the scale stops at 1.5 and stays there for the next move
    // too. The right finger travels 900 in all, yet the spot must not follow.
    putFingers(Kind::Move, 900);
    putFingers(Kind::Move, 1000);
    EXPECT_FLOAT_EQ(view.CurScale(), 1.5f);
    EXPECT_LT(Spot().Length(), 0.5f);
}

TEST_F(UIDragScrollViewCustomTest, TheSecondButtonZoomsByItsDistanceFromTheMiddle) {
    const UIDragScrollViewCustom& view = MakeView("mPinchMultiplier='0.001'");
    Tick();
    player::Do({.kind = Kind::Press, .position = kMiddle + Vec2{300, 0}, .touch = kRightMouseButton});
    // The distance shrinks from 300 to 100 whatever the direction, and -200 * 0.001 takes the
    // scale from 1 to 0.8.
    player::Do({.kind = Kind::Move, .position = kMiddle + Vec2{0, 100}, .touch = kRightMouseButton});
    EXPECT_NEAR(view.CurScale(), 0.8f, 0.001f);
}

TEST_F(UIDragScrollViewCustomTest, AOneWayDragKeepsToItsFirstAxis) {
    // The larger part of the first move picks the axis, and a tie goes to the vertical.
    for (const auto& [first, isHorizontal] : {std::pair{Vec2{60, 50}, true}, std::pair{Vec2{50, 50}, false}}) {
        UIDragScrollViewCustom& view = MakeView("mIsOnlyOneWayScroll='true'");
        int releases = 0;
        view.mCallbackReleaseTouch = [&releases] { ++releases; };
        Tick();
        player::Do({.kind = Kind::Press, .position = kMiddle});
        player::Do({.kind = Kind::Move, .position = kMiddle + first});
        // Now the vertical part is larger, but the axis chosen by the first move must hold.
        player::Do({.kind = Kind::Move, .position = kMiddle + Vec2{200, 300}});
        EXPECT_NEAR(isHorizontal ? Spot().y : Spot().x, 0, 0.01f);
        EXPECT_GT(Spot().Length(), 100);
        player::Do({.kind = Kind::Release, .position = kMiddle + Vec2{200, 300}});
        EXPECT_EQ(releases, 1);
        // The release leaves the movement at Vertical, although the template began with
        // Unrestricted.
        EXPECT_EQ(view.GetScrollView()->GetMovement(), Movement::Vertical);
        view.Object().Destroy();
    }
}

TEST_F(UIDragScrollViewCustomTest, ATimedZoomBringsItsPointToTheMiddleButNeedsTheSecondView) {
    int ends = 0;
    UIDragScrollViewCustom& single = MakeView();
    // Without mScrollView_Horizontal the scale stays at 1, but the end callback still runs, and at
    // once.
    single.ZoomScale(0.5f, [&ends] { ++ends; }, 1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(single.CurScale(), 1);

    UIDragScrollViewCustom& view = MakeView("mScrollView_Horizontal='#view'");
    Child("spot").SetPosition({500, -400});
    view.ZoomScaleAni(0.5f, 1, Child("spot").WorldPosition(), [&ends] { ++ends; });
    // Half of the second has passed, so the scale is halfway from 1 to 0.5.
    TickFor(0.5f);
    EXPECT_NEAR(view.CurScale(), 0.75f, 0.02f);
    TickFor(0.6f);
    EXPECT_EQ(ends, 2);
    EXPECT_FLOAT_EQ(view.CurScale(), 0.5f);
    EXPECT_LT(Spot().Length(), 0.5f);
}

TEST_F(UIDragScrollViewCustomTest, ALongScreenBeginsLarger) {
    Screen::Get().Resize(1080, 2340);
    UIDragScrollViewCustom& view = MakeView();
    view.SetScaleByScreen();
    // 2340 / 1920 is 1.21875: the scale grows by as much as this screen is longer than one of 1080
    // by 1920.
    EXPECT_NEAR(view.CurScale(), 1.219f, 0.001f);
}

} // namespace
} // namespace game
