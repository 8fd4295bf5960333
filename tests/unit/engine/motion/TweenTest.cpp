/*
 * Checks tweens, sequences, timers and delayed calls on one object, at 60 ticks a second.
 * Callbacks and routines append words to a shared story, so one comparison shows what ran, how
 * often and in which order. MoveTo is linear, which lets a position be worked out from the ticks
 * that have passed.
 */
#include "engine/motion/Tweens.h"

#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class Kettle : public Component {
    COMPONENT(Kettle, Component);

    void Whistle() { ++whistles; }

    int whistles = 0;
};

DESCRIBE(Kettle) {
    OPERATION(Whistle);
}

class TweenTest : public EngineTest {
protected:
    std::function<void()> Say(const char* word) {
        // Keeps the pointer, not the text, so the word has to outlive the callback, as literals
        // do.
        return [this, word] { mStory += word; };
    }
    Tween MoveTo(float x, float seconds) { return TweenMove(mObject, {x, 0}, seconds).With(Ease::Linear); }
    float X() const { return mObject.Position().x; }

    Routine SayAfter(float seconds) {
        co_await Seconds(seconds);
        mStory += "routine";
    }
    // The tween comes by value, so the routine's frame keeps it while it waits.
    Routine SayOutcomeOf(Tween tween) { mStory += co_await tween == Outcome::Arrived ? "arrived " : "cancelled "; }

    std::string mStory;
    SceneObject& mObject = SceneObject::Create("toy");
    Kettle& mKettle = mObject.Add<Kettle>();
    RoutineOwner mRoutines;
};

TEST_F(TweenTest, EndsInTheSameTickAsATimerAndAWaitAndBeforeThem) {
    for (const float scale : {1.0f, 0.7f, 20.0f}) {
        for (const float seconds : {0.0f, 0.015f, 0.1f, 0.15f, 1.6f}) {
            Clock::Get().SetTimeScale(scale);
            mStory.clear();
            // The three are started in the reverse of the expected order, so that order can't come
            // from who was first. At scale 20 a tick is a third of a second and steps over the
            // shorter times.
            mRoutines.Start(SayAfter(seconds));
            CallLater(mObject, seconds, Time::Game, Say("timer "));
            MoveTo(seconds + 0.1f, seconds).Then(Say("tween "));
            ASSERT_TRUE(TickUntil([&] { return !mStory.empty(); }));
            EXPECT_EQ(mStory, "tween timer routine") << seconds << " at " << scale;
            EXPECT_EQ(X(), seconds + 0.1f);
        }
    }
}

TEST_F(TweenTest, WaitsPausesAndGoesThereAndBackWithoutAllocating) {
    const Tween tween = MoveTo(60, 1).After(0.5f).Loop(2, Looping::PingPong);
    Tick(10);
    mObject.SetPosition({30, 0}); // It starts from what it finds after the delay.
    const size_t allocations = AllocationCount();
    // 50 ticks less 30 of delay leave a third of the way from 30 to 60, thus 40.
    Tick(40);
    EXPECT_NEAR(X(), 40, 0.01);
    tween.Pause();
    Tick(100);
    tween.Play();
    // 80 ticks of motion are 20 into the way back: 60 - 10 = 50.
    Tick(60);
    EXPECT_NEAR(X(), 50, 0.01);
    Tick(40);
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_EQ(X(), 30);
    EXPECT_EQ(tween.GetOutcome(), Outcome::Arrived);
}

TEST_F(TweenTest, OnlyRealTimeGoesOnWhileTheGameStands) {
    Clock::Get().SetTimeScale(0);
    TweenRotate(mObject, 90, 0.1f).Then(Say("game "));
    MoveTo(1, 0.1f).In(Time::Real).Then(Say("real "));
    Tick(60);
    EXPECT_EQ(mStory, "real ");
}

TEST_F(TweenTest, TellsArrivedFromCancelled) {
    const struct {
        std::function<void(Tween)> end;
        const char* story;
        float x;
    } cases[] = {
        {[&](Tween) { Tick(30); }, "then arrived ", 60},
        {[](Tween tween) { tween.Kill(); }, "else cancelled ", 30},
        {[](Tween tween) { tween.Kill(Completion::Run); }, "then arrived ", 60},
        {[&](Tween) { KillTweens(mObject); }, "else cancelled ", 30},
        {[&](Tween) { MoveTo(5, 0).Exclusive(); }, "else cancelled ", 5},
        {[&](Tween) { mObject.EndLife(); }, "else cancelled ", 30},
    };
    for (const auto& [end, story, x] : cases) {
        mStory.clear();
        mObject.SetPosition({});
        const Tween tween = MoveTo(60, 1).Then(Say("then ")).IfCancelled(Say("else "));
        // Belongs to mRoutines and not to the object, so it can still report after EndLife.
        mRoutines.Start(SayOutcomeOf(tween));
        // Halfway, x is 30: a plain Kill leaves it there, while Completion::Run takes it on to 60.
        Tick(30);
        end(tween);
        EXPECT_FALSE(tween.IsActive());
        Tick(60);
        EXPECT_EQ(mStory, story);
        EXPECT_NEAR(X(), x, 0.01);
    }
}

TEST_F(TweenTest, ASequenceLoopsAndLosesNoStepInALongTick) {
    for (const float scale : {1.0f, 45.0f}) {
        Clock::Get().SetTimeScale(scale);
        mStory.clear();
        // The joined turn outlasts the move, so a round is 0.5 s of motion and 0.5 s of waiting,
        // and two take 2 s. At scale 45 a tick is 0.75 s, so the end comes with the third, at
        // 2.25.
        const Tween sequence = Sequence(mObject)
                                   .Append(MoveTo(10, 0.4f).Then(Say("moved ")))
                                   .Join(TweenRotate(mObject, 90, 0.5f).Then(Say("turned ")))
                                   .Wait(0.5f)
                                   .Call(Say("called "))
                                   .Loop(2)
                                   .Then(Say("end"));
        const double start = Clock::Get().Now(Time::Game);
        ASSERT_TRUE(TickUntil([&] { return !sequence.IsActive(); }));
        EXPECT_EQ(mStory, "moved turned called moved turned called end");
        EXPECT_NEAR(Clock::Get().Now(Time::Game) - start, scale == 1 ? 2 : 2.25, 1e-3);
    }
}

TEST_F(TweenTest, ASequenceStopsAtTheStepThatDestroysItsOwner) {
    // Destroying the owner from within a step must drop the later step and the final callback too.
    Sequence(mObject).Call([&] { mObject.Destroy(); }).Call(Say("step ")).Then(Say("end"));
    Tick(3);
    EXPECT_EQ(mStory, "");
}

TEST_F(TweenTest, APathKeepsItsSpeedAndReportsEveryPoint) {
    std::vector<int> reports;
    const auto report = [&](int index) { reports.push_back(index); };
    const Tween path =
        TweenPath(mObject, {{0, 0}, {10, 0}, {10, 0}, {10, 49}, {11, 49}}, 1, Space::Local, report).With(Ease::Linear);
    // The path is 10 + 0 + 49 + 1 = 60 units long, so half a second covers 30: 10 across and 20
    // up. The doubled point adds no length.
    Tick(30);
    EXPECT_NEAR(Distance(mObject.Position(), {10, 20}), 0, 0.01);
    EXPECT_EQ(reports, (std::vector{0, 1, 2, 3}));
    path.Kill(Completion::Run);
    EXPECT_EQ(mObject.Position(), (Vec2{11, 49}));
    EXPECT_EQ(reports.size(), 5u);
}

TEST_F(TweenTest, AJumpPeaksHalfwayInTheSpaceThatIsNamed) {
    SceneObject& child = SceneObject::Create("child", &mObject);
    mObject.SetScale(2);
    // Halfway in the world is (20, 10); under a parent scaled by 2 that is (10, 5) locally.
    TweenJump(child, {40, 0}, 10, 1, Space::World);
    Tick(30);
    EXPECT_NEAR(Distance(child.Position(), {10, 5}), 0, 0.01);
}

TEST_F(TweenTest, ShakesAddUpAndLeaveTheObjectWhereOthersPutIt) {
    const Tween killed = TweenShake(mObject, {.seconds = 1, .strength = 16});
    TweenShake(mObject, {.seconds = 0.4f, .strength = 4});
    Tick(2);
    // Even when opposed, strengths 16 and 4 leave 12, so a length of 11 shows that the weaker
    // shake has not replaced the stronger.
    EXPECT_GE(mObject.Position().Length(), 11);
    // Builds on the shaken position, so the shakes must later take off just what they added.
    mObject.SetPosition(mObject.Position() + Vec2{100, 0});
    Tick(5);
    killed.Kill();
    Tick(30);
    EXPECT_NEAR(Distance(mObject.Position(), {100, 0}), 0, 1e-3);
}

TEST_F(TweenTest, DelayedCallsOutlastDeactivationButNotTheirOwnersLife) {
    CallLater(mKettle, "Whistle", 0.1f);
    mObject.SetActive(false);
    EXPECT_TRUE(IsCallPending(mKettle, "Whistle"));
    Tick(6);
    EXPECT_EQ(mKettle.whistles, 1);
    EXPECT_FALSE(IsCallPending(mKettle, "Whistle"));

    Lifetime token;
    CallLater(token, 0, Time::Real, Say("renewed "));
    token.Renew();
    CallLater(token, 0, Time::Real, Say("cancelled ")).Cancel();
    // The inner call is made during a tick and waits for the next one, so the first Tick leaves
    // the story empty.
    CallLater(token, 0, Time::Real, [&] { CallLater(token, 0, Time::Real, Say("chained ")); });
    CallLater(mKettle, "Whistle", 0);
    CancelCalls(mKettle, "Whistle");
    Tick();
    EXPECT_EQ(mStory, "");
    CallLater(mKettle, "Whistle", 0);
    mObject.EndLife();
    Tick();
    EXPECT_EQ(mStory, "chained ");
    EXPECT_EQ(mKettle.whistles, 1);
}

} // namespace
} // namespace engine
