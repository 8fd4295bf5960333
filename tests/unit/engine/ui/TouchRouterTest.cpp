/*
 * Checks which box gets a touch when boxes overlap, turn up, vanish or refuse touches between
 * taps. Each box from MakeBox() carries a Diary that writes down the calls it gets, and the tests
 * compare that story with the expected one. Several rules depend on the pause since the last tap,
 * so the waits between taps are part of what is tested, and loops end with a longer one to keep
 * one round from affecting the next.
 */
#include "engine/ui/TouchRouter.h"

#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Costly.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TimeToNotice.h"
#include "engine/ui/TouchGate.h"
#include "script/Player.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

constexpr Vec2 kMiddle{540, 960};

// Every call appends a word and a space, so a story shows the order of the calls as well as their
// number.
struct Diary : Component, TouchListener {
    void OnPress(const Touch&) override { story += "press "; }
    void OnDrag(const Touch&) override { story += "drag "; }
    void OnRelease(const Touch&) override { story += "release "; }
    void OnClick(const Touch&) override { story += "click "; }

    std::string story;
};

struct Closed : Component, TouchGate {
    bool LetsTouchesIn() const override { return false; }
};

class TouchRouterTest : public EngineTest {
protected:
    // A camera that draws the UI layer, on which MakeBox() puts its boxes.
    TouchRouterTest() { SceneObject::Create("camera").Add<Camera>().SetLayers(kUILayer); }

    /// 192 by 48 pixels, in the middle of the screen.
    static Diary& MakeBox(int order) {
        SceneObject& object = SceneObject::Create("box");
        object.SetLayer(kUILayer);
        object.Add<SpriteRenderer>().SetOrder(order);
        // The sizes are in world units of 960 pixels each: 0.2 is 192 pixels and 0.05 is 48.
        object.Add<HitBox>().SetArea(Rect::Around({}, {0.2f, 0.05f}));
        return object.Add<Diary>();
    }

    static void Press(int touch = 0) {
        player::Do({.kind = InputEvent::Kind::Press, .position = kMiddle, .touch = touch});
    }
    static void Release(int touch = 0) {
        player::Do({.kind = InputEvent::Kind::Release, .position = kMiddle, .touch = touch});
    }
};

TEST_F(TouchRouterTest, TheTopmostBoxTakesTheTouchInItsOwnTurnedShape) {
    Diary& upper = MakeBox(2);
    const Diary& lower = MakeBox(1);
    // Turned, the upper box reaches 96 pixels up and down but only 24 to each side. A tap 80 above
    // the middle still hits it, one 80 to the right misses it and falls on the lower box.
    upper.Object().SetRotation(90);
    player::Tap(kMiddle);
    player::Tap(kMiddle + Vec2{0, 80});
    EXPECT_EQ(upper.story, "press release click press release click ");
    player::Tap(kMiddle + Vec2{80, 0});
    EXPECT_EQ(lower.story, "press release click ");
}

TEST_F(TouchRouterTest, APressCapturesAndADragIsNoClick) {
    const Diary& box = MakeBox(0);
    // Two ticks give two drags. The finger ends in the corner of the screen, far outside the box,
    // which still gets the release.
    player::Drag(kMiddle, {0, 0}, 2 * kTickSeconds);
    EXPECT_EQ(box.story, "press drag drag release ");
}

TEST_F(TouchRouterTest, TwoFingersClickOnce) {
    const Diary& box = MakeBox(0);
    Press(0);
    Press(1);
    Release(0);
    Release(1);
    EXPECT_EQ(box.story, "press release click ");
}

// Who taps a window away just as it closes by itself didn't mean what is behind it.
TEST_F(TouchRouterTest, WhatHasGoneDeafStillHidesTheWorld) {
    const Diary& box = MakeBox(0);
    box.Object().Add<Closed>();
    Press();
    EXPECT_TRUE(Input::Get().PrimaryTouch()->beganOverUI);
    Release();
    EXPECT_EQ(box.story, "");
}

TEST_F(TouchRouterTest, WhatIsCoveredOrLockedUnderTheFingerIsReleasedWithoutAClick) {
    const Diary& covered = MakeBox(0);
    Press();
    // Turns up above the pressed box while the finger is down, which costs that box its click.
    const Diary& locked = MakeBox(1);
    Release();
    // Without this pause the next press could count as tapping on at the old place and not reach
    // the new box.
    player::Wait(kDoubleTapSeconds);
    Press();
    TouchRouter::Get().SetLocked(true);
    Release();
    EXPECT_EQ(covered.story, "press release ");
    EXPECT_EQ(locked.story, "press release ");
}

// A window with a price may open under the finger of who still tries what lay there.
TEST_F(TouchRouterTest, AFingerThatTapsOnAtOnePlaceReachesWhatHasComeUnderItButWhatIsCostlyOnlyAfterARest) {
    const std::string click = "press release click ";
    for (const bool isOverWorld : {false, true}) {
        for (const bool isCostly : {false, true}) {
            SCOPED_TRACE(fmt::format("over the world: {}, costly: {}", isOverWorld, isCostly));
            // Over the world there is no box before, so the first tap hits nothing of the UI.
            const Ref<SceneObject> before = isOverWorld ? nullptr : Ref(MakeBox(0).Object());
            player::Tap(kMiddle);
            Diary& after = MakeBox(1);
            if (isCostly) after.Object().Add<Costly>();
            const auto tapAfter = [&after](float pause) {
                player::Wait(pause);
                player::Tap(kMiddle);
                // Empties the story, so each answer holds only what its own tap did.
                return std::exchange(after.story, "");
            };
            // The first tap so soon after the box came was still meant for what lay there before.
            EXPECT_EQ(tapAfter(0.2f), "");
            // Eight taps 0.2 seconds apart last at least 1.6 seconds. An ordinary box answers
            // them, but for a costly one time alone doesn't count while the finger never rests.
            for (int tap = 0; tap < 8; ++tap) EXPECT_EQ(tapAfter(0.2f), isCostly ? "" : click);
            EXPECT_EQ(tapAfter(0.5f), click);
            // Once a rest has opened the costly box, quick taps reach it too.
            EXPECT_EQ(tapAfter(0.2f), click);
            after.Object().Destroy();
            if (before) before->Destroy();
            player::Wait(0.5f);
        }
    }
}

// No finger hits the same point twice, and it doesn't stop because something else takes a tap.
TEST_F(TouchRouterTest, WhatIsCostlyWaitsForTheRestOfAFingerWhateverItHitsMeanwhile) {
    // 120 pixels right of the middle lies outside the costly box, which ends at 96, and inside the
    // neighbour, which spans 96 to 288.
    constexpr Vec2 kBeside{120, 0};
    enum Between { Nothing, ANeighbour, AClosingWindow, ALock, AnotherFinger };
    for (const Between between : {Nothing, ANeighbour, AClosingWindow, ALock, AnotherFinger}) {
        SCOPED_TRACE(between);
        const Ref<SceneObject> meant = MakeBox(3).Object();
        player::Tap(kMiddle - Vec2{60, 0});
        Diary& price = MakeBox(1);
        price.Object().Add<Costly>();
        Diary& neighbour = MakeBox(between == ANeighbour ? 2 : 0);
        neighbour.Object().SetPosition({0.2f, 0});
        // The closing window stays on top and deaf for the first three taps; in the other cases it
        // is gone before them.
        if (between == AClosingWindow) meant->Add<Closed>();
        else meant->Destroy();
        for (int tap = 0; tap < 8; ++tap) {
            // Locked for the first three taps only. The taps after them must still find the costly
            // box waiting for a rest.
            TouchRouter::Get().SetLocked(between == ALock && tap < 3);
            if (between == AClosingWindow && tap == 3) meant->Destroy();
            player::Wait(0.1f);
            if (between == ANeighbour) player::Tap(kMiddle + kBeside);
            if (between == AnotherFinger) player::Tap(kMiddle + Vec2{0, 600});
            player::Wait(0.1f);
            // Changes sides by 30 pixels each time, so nearby points have to count as one place.
            player::Tap(kMiddle + Vec2{tap % 2 == 0 ? 30.0f : -30.0f, 0});
        }
        EXPECT_EQ(price.story, "");
        if (between == ANeighbour) EXPECT_NE(neighbour.story, "");

        for (int tap = 0; tap < 3; ++tap) { // Whoever plays on elsewhere locks nothing.
            player::Wait(0.1f);
            player::Tap(kMiddle + Vec2{0, 600});
        }
        // At least 0.3 seconds have passed since the last tap near here. The taps 600 pixels away
        // don't prolong the wait.
        player::Tap(kMiddle);
        EXPECT_EQ(price.story, "press release click ");
        price.Object().Destroy();
        neighbour.Object().Destroy();
        player::Wait(0.5f);
    }
}

TEST_F(TouchRouterTest, AFingerThatTapsAWindowAwaySoonReachesTheWorldBehind) {
    const Ref<SceneObject> window = MakeBox(0).Object();
    player::Tap(kMiddle);
    window->Destroy();
    // The first press comes 0.2 seconds after the tap and still counts as over the UI, though
    // nothing is there any more. The second, another 0.2 later, goes to the world: pressing again
    // doesn't renew the protection.
    for (const bool isForWindow : {true, false}) {
        player::Wait(0.2f);
        Press();
        EXPECT_EQ(Input::Get().PrimaryTouch()->beganOverUI, isForWindow);
        Release();
    }
}

TEST_F(TouchRouterTest, WhatOpensByItselfGivesTimeToNoticeItEachTime) {
    Diary& box = MakeBox(0);
    box.Object().Add<TimeToNotice>();
    for (int opening = 0; opening < 2; ++opening) {
        player::Tap(kMiddle);
        EXPECT_EQ(box.story, "");
        player::Wait(0.4f);
        player::Tap(kMiddle);
        EXPECT_EQ(std::exchange(box.story, ""), "press release click ");
        // Switching the box off and on counts as a new opening, so the second round's first tap
        // has to be ignored again.
        box.Object().SetActive(false);
        box.Object().SetActive(true);
    }
}

} // namespace
} // namespace engine
