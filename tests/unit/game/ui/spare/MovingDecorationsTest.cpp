/*
 * Drives three decorations by hand and checks where they end up: a glow that sweeps over a strip,
 * an object that flies to a target, and a random choice among objects. Time advances only through
 * ticks, so each position can be worked out exactly.
 */
#include "engine/core/Random.h"
#include "game/ui/spare/UIMoveDirect.h"
#include "game/ui/spare/UIThemeWindowGlow.h"
#include "support/WidgetTest.h"

namespace game {
namespace {

class MovingDecorationsTest : public WidgetTest {
protected:
    /// The glow is 20 wide, and begins in the middle.
    UIThemeWindowGlow& MakeGlow(int stripWidth) {
        return Make<UIThemeWindowGlow>(fmt::format(R"(<UIThemeWindowGlow name="sweep">
            <Widget bind="mWindowGlowBG" size="{},10"/><Widget name="glow" bind="mWindowGlow" size="20,10"/>
            </UIThemeWindowGlow>)",
                                                   stripWidth));
    }
};

TEST_F(MovingDecorationsTest, AGlowBouncesBetweenTheEndsOfItsStrip) {
    UIThemeWindowGlow& glow = MakeGlow(120);
    // The glow's middle can go from -50 to 50, as (120 - 20) / 2 = 50. From 40, a move of 30 turns
    // at 50 and ends at 30. From 20 on the way left, 180 is 70 to the left end, 100 back and 10
    // left again: 40. A full round is 200, so 1000 changes nothing.
    for (const auto& [move, x] : {std::pair{40.f, 40.f}, {30, 30}, {10, 20}, {180, 40}, {5, 35}, {1000, 35}}) {
        Tick();
        glow.UpdateGlow(move);
        EXPECT_FLOAT_EQ(Child("glow").Position().x, x) << move;
    }
}

TEST_F(MovingDecorationsTest, GlowsOfOneNameMoveOnceATick) {
    UIThemeWindowGlow& first = MakeGlow(120);
    UIThemeWindowGlow& second = MakeGlow(120);
    // Both are named "sweep", so the second step within the same tick adds nothing: 10, not 20.
    first.UpdateGlow(10);
    second.UpdateGlow(10);
    EXPECT_EQ(Child("glow").Position().x, 10);
}

TEST_F(MovingDecorationsTest, AGlowWithoutRoomStandsStill) {
    // The room is 0 for the first strip and -10 for the second, and neither may move the glow.
    for (const int stripWidth : {20, 10}) {
        Tick();
        MakeGlow(stripWidth).UpdateGlow(10);
        EXPECT_EQ(Child("glow").Position().x, 0);
    }
}

TEST_F(MovingDecorationsTest, AFlightWaitsBendsAndLandsWhateverItsScale) {
    auto& flight = Make<UIMoveDirect>(R"(<UIMoveDirect active="false" scale="2" mDurationAppear="0.5" mDuration_Move="1"
        mAniCurve="0:0 0.5:1 1:0" mMinCurveValue="50" mMaxCurveValue="50"/>)");
    const Transform& ui = UIRoot::Get().Object().ToWorld();
    int landings = 0;
    // A stopped game clock must not hold up the flight.
    Clock::Get().SetTimeScale(0);
    flight.StartDirect(ui.Point({100, 0}), ui.Point({300, 0}), [&] { ++landings; });
    // At 60 ticks a second, 29 ticks are still within the wait of 0.5 seconds. After 60, half of
    // the move is done and the curve peaks at 1, which lifts the object by 50. After 92, the 1.5
    // seconds are over.
    for (const auto& [ticks, place] : {std::pair{29, Vec2{100, 0}}, {31, {200, 50}}, {32, {300, 0}}}) {
        EXPECT_EQ(landings, 0);
        Tick(ticks);
        EXPECT_LT((flight.Object().Position() - place).Length(), 0.1f) << ticks;
    }
    EXPECT_EQ(landings, 1);
    EXPECT_FALSE(flight.Object().IsActive());
}

TEST_F(MovingDecorationsTest, ARandomTargetStaysTheSameAndLeavesTheGamesChanceAlone) {
    // A copy of the generator: had the component drawn a number from the original, the two would
    // differ at the end.
    Random untouched = Chance::Get().Rules();
    SceneObject& object = Make<Component>(R"(<TargetingRandom><Object name="a" bind="mObjects[0]"/>
        <Object name="b" bind="mObjects[1]"/><Object name="c" bind="mObjects[2]"/></TargetingRandom>)")
                              .Object();
    const std::string first = Shown();
    EXPECT_EQ(first.size(), 1);
    // Fresh even choices among three would agree eight times in a row only once in 6561 runs.
    for (int again = 0; again < 8; ++again) {
        object.SetActive(false);
        object.SetActive(true);
        EXPECT_EQ(Shown(), first);
    }
    EXPECT_EQ(Chance::Get().Rules().Next(), untouched.Next());
}

} // namespace
} // namespace game
