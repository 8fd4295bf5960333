/*
 * Runs coroutines tick by tick and checks when each goes on, in which order, and how it ends. The
 * routines add words to mStory as they pass, so a single comparison shows the whole order, and a
 * Hold adds its word when its coroutine is torn down. Tests start routines on a component and call
 * Tick; the last one steps a routine by hand, with no owner at all.
 */
#include "engine/core/Routine.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class RoutineTest : public EngineTest {
protected:
    /// Writes its word into the story when it is destroyed.
    struct Hold {
        std::string& story;
        const char* word;
        ~Hold() { story += word; }
    };

    // The wait can be a condition, a child routine, or the handle of a routine that runs
    // elsewhere. It is taken by value so that it lives in the coroutine for as long as that is
    // suspended.
    template <class Wait> Routine SayAfter(Wait wait, const char* word) {
        co_await std::move(wait);
        mStory += word;
    }

    Routine HoldForever(const char* word) {
        const Hold hold{mStory, word};
        co_await Until([] { return false; });
    }

    Routine DoThenWait(std::function<void()> action) {
        const Hold hold{mStory, "released "};
        co_await NextFrame();
        action();
        mStory += "finishes-stretch ";
        // This wait is over at once and would normally take no tick, but a routine stopped by
        // `action` must end here.
        co_await Until([] { return true; });
        mStory += "never ";
    }

    Routine Throw() {
        co_await NextFrame();
        throw std::runtime_error("oops");
    }

    // Counts at most 100 ticks, so a result of 100 means that the wait did not end.
    template <class Wait> int TicksTakenBy(Wait wait) {
        const RoutineHandle routine = mOwner.StartRoutine(SayAfter(std::move(wait), ""));
        int ticks = 0;
        for (; routine.IsRunning() && ticks < 100; ++ticks) Tick();
        return ticks;
    }

    // A Hold writes into mStory from its destructor, and mStory goes before the engine in the base
    // class does; routines must be gone by then.
    void TearDown() override { mOwner.StopAllRoutines(); }

    std::string mStory;
    Component& mOwner = SceneObject::Create("owner").Add<Component>();
};

TEST_F(RoutineTest, WaitsTakeExactlyTheirTicks) {
    EXPECT_EQ(TicksTakenBy(NextFrame()), 1);
    EXPECT_EQ(TicksTakenBy(Frames(3)), 3);
    EXPECT_EQ(TicksTakenBy(Seconds(0)), 1);
    // At 60 ticks a second 0.15 seconds are 9 ticks, and the float, a hair above 0.15, must not
    // make it 10. 0.125 seconds are 7.5 ticks, rounded up to 8.
    EXPECT_EQ(TicksTakenBy(Seconds(0.15f)), 9);
    EXPECT_EQ(TicksTakenBy(Seconds(0.125f)), 8);
    EXPECT_EQ(TicksTakenBy(Until([] { return true; })), 0);

    Clock::Get().SetTimeScale(0);
    EXPECT_EQ(TicksTakenBy(Seconds(0.5f, Time::Real)), 30);
    // Scaled time stands still, so this one runs into the limit.
    EXPECT_EQ(TicksTakenBy(Seconds(0.5f)), 100);
}

TEST_F(RoutineTest, ParentGoesOnBeforeOtherRoutines) {
    const RoutineHandle first = mOwner.StartRoutine(SayAfter(NextFrame(), "first "));
    mOwner.StartRoutine(SayAfter(SayAfter(NextFrame(), "child "), "parent "));
    mOwner.StartRoutine(SayAfter(EndOfFrame(), "end "));
    mOwner.StartRoutine(SayAfter(NextFrame(), "other "));
    mOwner.StartRoutine(SayAfter(first, "joiner "));
    Tick();
    // Whoever waits for a routine goes on directly after it: the joiner was started last but comes
    // second. The end of the frame comes after all of them, whatever the order of starting.
    EXPECT_EQ(mStory, "first joiner child parent other end ");
}

TEST_F(RoutineTest, StoppingGivesBackWhatIsHeldAndReleasesWhoWaits) {
    const RoutineHandle stopped = mOwner.StartRoutine(SayAfter(HoldForever("released "), "never "));
    mOwner.StartRoutine(SayAfter(stopped, "joiner "));
    stopped.Stop();
    // Stop tears down the parent and its child before it returns, while the joiner only goes on in
    // the next tick.
    EXPECT_EQ(mStory, "released ");
    Tick();
    EXPECT_EQ(mStory, "released joiner ");
}

TEST_F(RoutineTest, EndsAtItsNextWaitWhenStoppedFromInside) {
    const std::function<void(Component&)> ways[] = {
        [](Component& owner) { owner.StopAllRoutines(); },
        [](Component& owner) { owner.Object().SetActive(false); },
        [](Component& owner) { owner.Object().Destroy(); },
        [](Component& owner) { owner.Destroy(); },
    };
    for (const auto& stop : ways) {
        mStory.clear();
        Component& owner = SceneObject::Create("owner").Add<Component>();
        // The routine that stops everything is a child here, so its parent must end with it and
        // never say its word.
        owner.StartRoutine(SayAfter(DoThenWait([&] { stop(owner); }), "never "));
        Tick(3);
        EXPECT_EQ(mStory, "finishes-stretch released ");
    }
}

TEST_F(RoutineTest, DoesNotComeBackWithItsObject) {
    mOwner.StartRoutine(SayAfter(NextFrame(), "never"));
    mOwner.Object().SetActive(false);
    // An inactive object takes no new routines; the handle that comes back is not running.
    EXPECT_FALSE(mOwner.StartRoutine(SayAfter(NextFrame(), "never")).IsRunning());
    mOwner.Object().SetActive(true);
    Tick(2);
    EXPECT_EQ(mStory, "");
}

TEST_F(RoutineTest, WhatThrowsIsLoggedByNameAndLetsItsParentGoOn) {
    std::string logged;
    const LogListener listener([&](LogLevel, std::string_view line) { logged += line; });
    mOwner.StartRoutine(SayAfter(Throw(), "parent"));
    // The exception must not come out of Tick; the parent goes on as if its child had simply
    // ended.
    Tick();
    EXPECT_EQ(mStory, "parent");
    EXPECT_NE(logged.find("Throw(): oops"), std::string::npos) << logged;
}

TEST_F(RoutineTest, SteppedByHandEachWaitIsOneStep) {
    Routine routine = SayAfter(SayAfter(Seconds(100), "child "), "parent");
    // Step returns whether the routine has more to do. The first one runs up to the wait, and the
    // second passes it, though no 100 seconds have gone by.
    EXPECT_TRUE(routine.Step());
    EXPECT_EQ(mStory, "");
    EXPECT_FALSE(routine.Step());
    EXPECT_EQ(mStory, "child parent");
}

} // namespace
} // namespace engine
