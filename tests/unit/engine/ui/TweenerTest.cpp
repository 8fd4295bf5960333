/*
 * Plays tweeners and a typewriter for a set number of ticks, at 60 a second, and checks the value
 * they have reached and how often they tell their end.
 */
#include "engine/ui/Label.h"
#include "engine/ui/Tweeners.h"
#include "engine/ui/Typewriter.h"
#include "unit/engine/ui/WidgetsTest.h"

namespace engine {
namespace {

using TweenerTest = WidgetsTest;

TEST_F(TweenerTest, WhereItStandsAfterOneAndAQuarterSeconds) {
    // Game time stands, so only the tweener with realTime="false" stays at 0.
    Clock::Get().SetTimeScale(0);
    const std::pair<std::string_view, float> cases[] = {
        {"", 100},
        {R"(delay="0.5")", 75},
        {R"(style="Loop")", 25},
        {R"(style="PingPong" curve="QuadIn")", 56.25f},
        {R"(realTime="false")", 0},
    };
    for (const auto& [fields, degrees] : cases) {
        const SceneObject& made = Make(fmt::format(R"(<RotationTweener to="100" {}/>)", fields));
        Tick(75);
        EXPECT_NEAR(made.Rotation(), degrees, 0.01f) << fields;
    }
}

TEST_F(TweenerTest, ItsEndIsToldOnceAndMayStartItAgain) {
    auto& tweener = Make<RotationTweener>(R"(<RotationTweener to="100" seconds="0.5"/>)");
    std::vector<float> ends;
    tweener.onFinished.Add(tweener, [&] {
        ends.push_back(tweener.Value());
        // Only the first end starts it again; otherwise it would go on with every end.
        if (ends.size() == 1) tweener.PlayReverse();
    });
    Tick(60);
    // Sixty ticks hold about both half seconds. Whether or not the way back is already over,
    // Finish() must leave exactly one end at 0.
    tweener.Finish();
    EXPECT_EQ(ends, (std::vector<float>{100, 0}));
}

TEST_F(TweenerTest, BeginningTakesOverFromThePresentValue) {
    SceneObject& object = Make(R"(<Object pos="10,0"/>)");
    BeginTweener<PositionTweener>(object, 1, {110, 0});
    Tick(30);
    BeginTweener<PositionTweener>(object, 1, {0, 0});
    Tick(30);
    // Half of the way from 10 to 110 is 60, and half of the way from there to 0 is 30.
    EXPECT_NEAR(object.Position().x, 30, 0.01f);
    // With zero seconds the goal is set at once, and the tweener is already switched off when it
    // is returned.
    EXPECT_FALSE(BeginTweener<PositionTweener>(object, 0, {7, 7}).IsEnabled());
    EXPECT_EQ(object.Position(), (Vec2{7, 7}));
}

TEST_F(TweenerTest, ATypewriterCountsLettersAndFinishesOnce) {
    const auto& label = Make<Label>(R"(<Label text="한글 words"><also><Typewriter speed="10"/></also></Label>)");
    auto& typewriter = label.Object().Get<Typewriter>();
    int ends = 0;
    typewriter.onFinished.Add(typewriter, [&] { ++ends; });
    TickFor(0.25f);
    // Ten letters a second make two in a quarter second. Each of these takes three bytes in UTF-8,
    // so counting bytes would show less.
    EXPECT_EQ(label.ShownText(), "한글");
    typewriter.Finish();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(label.ShownText(), "한글 words");
    TickFor(1);
    EXPECT_EQ(ends, 1);
    typewriter.Restart();
    TickFor(1);
    EXPECT_EQ(ends, 2);
}

} // namespace
} // namespace engine
