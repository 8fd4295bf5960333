#include "engine/core/Random.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "game/ui/animation/GameTweeners.h"
#include "game/ui/animation/UIMoveDirect.h"
#include "game/ui/animation/UIThemeWindowGlow.h"
#include "script/Player.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

class AnimationHelpersTest : public WidgetTest {
protected:
    /// The glow is 20 wide, and begins in the middle.
    UIThemeWindowGlow& MakeGlow(int stripWidth) {
        return Make<UIThemeWindowGlow>(fmt::format(R"(<UIThemeWindowGlow name="sweep">
            <Widget bind="mWindowGlowBG" size="{},10"/><Widget name="glow" bind="mWindowGlow" size="20,10"/>
            </UIThemeWindowGlow>)",
                                                   stripWidth));
    }
};

TEST_F(AnimationHelpersTest, AnOutlineTweenFindsTheLabelOnAPictureAndLeavesThePictureAlone) {
    auto& picture = Make<Picture>(R"(<Picture><Label name="text" outlineColor="#000000"/></Picture>)");
    TweenLabelEffectColor::Begin(picture.Object(), 0.2f, {1, 0, 0, 1});
    TickFor(0.1f);
    const Color& outline = Child("text").Get<Label>().Effects().outlineColor;
    EXPECT_NEAR(outline.r, 0.5f, 0.2f);
    TickFor(0.2f);
    EXPECT_EQ(outline, (Color{1, 0, 0, 1}));
    EXPECT_EQ(picture.GetColor(), kWhite);
}

TEST_F(AnimationHelpersTest, AGlowBouncesBetweenTheEndsOfItsStrip) {
    UIThemeWindowGlow& glow = MakeGlow(120);
    for (const auto& [move, x] : {std::pair{40.f, 40.f}, {30, 30}, {10, 20}, {180, 40}, {5, 35}, {1000, 35}}) {
        Tick();
        glow.UpdateGlow(move);
        EXPECT_FLOAT_EQ(Child("glow").Position().x, x) << move;
    }
}

TEST_F(AnimationHelpersTest, GlowsOfOneNameMoveOnceATick) {
    UIThemeWindowGlow& first = MakeGlow(120);
    UIThemeWindowGlow& second = MakeGlow(120);
    first.UpdateGlow(10);
    second.UpdateGlow(10);
    EXPECT_EQ(Child("glow").Position().x, 10);
}

TEST_F(AnimationHelpersTest, AGlowWithoutRoomStandsStill) {
    for (const int stripWidth : {20, 10}) {
        Tick();
        MakeGlow(stripWidth).UpdateGlow(10);
        EXPECT_EQ(Child("glow").Position().x, 0);
    }
}

TEST_F(AnimationHelpersTest, AFlightWaitsBendsAndLandsWhateverItsScale) {
    auto& flight = Make<UIMoveDirect>(R"(<UIMoveDirect active="false" scale="2" mDurationAppear="0.5" mDuration_Move="1"
        mAniCurve="0:0 0.5:1 1:0" mMinCurveValue="50" mMaxCurveValue="50"/>)");
    const Transform& ui = UIRoot::Get().Object().ToWorld();
    int landings = 0;
    Clock::Get().SetTimeScale(0);
    flight.StartDirect(ui.Point({100, 0}), ui.Point({300, 0}), [&] { ++landings; });
    for (const auto& [ticks, place] : {std::pair{29, Vec2{100, 0}}, {31, {200, 50}}, {32, {300, 0}}}) {
        EXPECT_EQ(landings, 0);
        Tick(ticks);
        EXPECT_LT((flight.Object().Position() - place).Length(), 0.1f) << ticks;
    }
    EXPECT_EQ(landings, 1);
    EXPECT_FALSE(flight.Object().IsActive());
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
    EXPECT_LT(animator.Progress(), 0.45f);
    TickFor(0.15f);
    EXPECT_TRUE(animator.IsIn("Rest"));
}

TEST_F(AnimationHelpersTest, AFlipBookAsksForItsSpritesWithThreeDigits) {
    AddContent("templates/blink.anim", R"(<Animation><State name="Blink">
        <Track field="mSpriteIndex" keys="0:0 0.1:12 0.2:1000"/></State></Animation>)");
    Make<Picture>(R"(<UISpriteAni mSpriteBaseName="blink"><also><Animator controller="blink"/></also></UISpriteAni>)");
    TickFor(0.3f);
    const std::string missing = TakeProblems();
    EXPECT_TRUE(missing.find("blink012") != missing.npos && missing.find("blink1000") != missing.npos) << missing;
}

TEST_F(AnimationHelpersTest, AGroupOfTweenersPlaysFromItsOwnBeginning) {
    auto& simulator = Make<TweenSimulator>(R"(<TweenSimulator mTweenSquence[1].mReversePlay="true">
        <PositionTweener name="door" bind="mTweenSquence[0].mTweener[0], mTweenSquence[1].mTweener[0]" to="60,0"/>
        </TweenSimulator>)");
    for (const auto& [group, x] : {std::pair{1, 50.f}, {0, 10}, {0, 10}, {-1, 20}, {2, 30}}) {
        simulator.TweenPlay(group);
        Tick(10);
        EXPECT_NEAR(Child("door").Position().x, x, 0.1f) << group;
    }
}

TEST_F(AnimationHelpersTest, ARandomTargetStaysTheSameAndLeavesTheGamesChanceAlone) {
    Random untouched = Chance::Get().Rules();
    SceneObject& object = Make<Component>(R"(<TargetingRandom><Object name="a" bind="mObjects[0]"/>
        <Object name="b" bind="mObjects[1]"/><Object name="c" bind="mObjects[2]"/></TargetingRandom>)")
                              .Object();
    const std::string first = Shown();
    EXPECT_EQ(first.size(), 1);
    for (int again = 0; again < 8; ++again) {
        object.SetActive(false);
        object.SetActive(true);
        EXPECT_EQ(Shown(), first);
    }
    EXPECT_EQ(Chance::Get().Rules().Next(), untouched.Next());
}

} // namespace
} // namespace game
