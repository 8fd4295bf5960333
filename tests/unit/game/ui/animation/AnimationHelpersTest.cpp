/*
 * Checks the small animation components on real widgets: a tween of an outline, a button that
 * drives an animator, a flip book and a simulator that plays groups of tweeners. Each test builds
 * its widget from text, lets a measured time pass and looks at the value reached.
 */
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "game/ui/animation/GameTweeners.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

using AnimationHelpersTest = WidgetTest;

TEST_F(AnimationHelpersTest, AnOutlineTweenFindsTheLabelOnAPictureAndLeavesThePictureAlone) {
    auto& picture = Make<Picture>(R"(<Picture><Label name="text" outlineColor="#000000"/></Picture>)");
    TweenLabelEffectColor::Begin(picture.Object(), 0.2f, {1, 0, 0, 1});
    // Half of the 0.2 seconds, so red is near 0.5; the wide tolerance leaves room for the tick and
    // the easing.
    TickFor(0.1f);
    const Color& outline = Child("text").Get<Label>().Effects().outlineColor;
    EXPECT_NEAR(outline.r, 0.5f, 0.2f);
    TickFor(0.2f);
    EXPECT_EQ(outline, (Color{1, 0, 0, 1}));
    EXPECT_EQ(picture.GetColor(), kWhite);
}

TEST_F(AnimationHelpersTest, ASecondClickStartsThePressAnimationAnew) {
    AddContent("templates/press.anim", R"(<Animation><State name="Rest"><Transition to="Press" when="Pressed"/></State>
        <State name="Press" length="2"><Transition to="Rest" when="!Pressed"/></State></Animation>)");
    auto& button = Make<Button>(
        R"(<Button size="200,200"><also><UIAnimatedButton/><Animator controller="press"/></also></Button>)");
    const auto& animator = button.Object().Get<Animator>();
    player::Tap(kMiddle);
    TickFor(0.5f);
    player::Tap(kMiddle);
    TickFor(0.8f);
    EXPECT_TRUE(animator.IsIn("Press"));
    // Press lasts 2 seconds. Started anew it stands at 0.8 / 2 = 0.4; had it run on from the first
    // click it would be at 1.3 / 2 = 0.65.
    EXPECT_LT(animator.Progress(), 0.45f);
    TickFor(0.15f);
    EXPECT_TRUE(animator.IsIn("Rest"));
}

TEST_F(AnimationHelpersTest, AFlipBookAsksForItsSpritesWithThreeDigits) {
    AddContent("templates/blink.anim", R"(<Animation><State name="Blink">
        <Track field="mSpriteIndex" keys="0:0 0.1:12 0.2:1000"/></State></Animation>)");
    Make<Picture>(R"(<UISpriteAni mSpriteBaseName="blink"><also><Animator controller="blink"/></also></UISpriteAni>)");
    // No such sprites exist, so the names asked for turn up among the problems. Three digits are a
    // minimum: 12 becomes 012, while 1000 keeps its four.
    TickFor(0.3f);
    const std::string missing = TakeProblems();
    EXPECT_TRUE(missing.find("blink012") != missing.npos && missing.find("blink1000") != missing.npos) << missing;
}

TEST_F(AnimationHelpersTest, AGroupOfTweenersPlaysFromItsOwnBeginning) {
    auto& simulator = Make<TweenSimulator>(R"(<TweenSimulator mTweenSquence[1].mReversePlay="true">
        <PositionTweener name="door" bind="mTweenSquence[0].mTweener[0], mTweenSquence[1].mTweener[0]" to="60,0"/>
        </TweenSimulator>)");
    // The door moves 1 per tick. Group 1 runs backwards from 60 to 50, and group 0 starts at 0
    // each time and reaches 10. There are no groups -1 and 2, so the door just goes on to 20 and
    // 30.
    for (const auto& [group, x] : {std::pair{1, 50.f}, {0, 10}, {0, 10}, {-1, 20}, {2, 30}}) {
        simulator.TweenPlay(group);
        Tick(10);
        EXPECT_NEAR(Child("door").Position().x, x, 0.1f) << group;
    }
}

} // namespace
} // namespace game
