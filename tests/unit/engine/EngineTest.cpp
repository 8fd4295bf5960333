/*
 * Tests two duties of the engine: to run posted work on the main thread, and to tell components
 * when the game is hidden or shown.
 */
#include "support/EngineTest.h"
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

#include <thread>

namespace engine {
namespace {

using EngineQueue = EngineTest;

TEST_F(EngineQueue, WhatOtherThreadsPostRunsOnTheMainOneUntilNothingIsLeft) {
    const std::thread::id mainThread = std::this_thread::get_id();
    int ranOnMain = 0;
    const auto count = [&] { ranOnMain += std::this_thread::get_id() == mainThread; };
    const auto postMany = [&] {
        // The inner post is made while the tick is at work, so one tick must also run what is
        // added meanwhile.
        for (int i = 0; i < 500; ++i) GetEngine().Post([&] { GetEngine().Post(count); });
    };
    {
        // Both threads are joined at the end of this block, so all 1000 outer posts are in before
        // the tick.
        const std::jthread one(postMany);
        const std::jthread other(postMany);
    }
    EXPECT_EQ(ranOnMain, 0);
    GetEngine().Tick();
    EXPECT_EQ(ranOnMain, 1000);
}

struct Sleeper : Component {
    COMPONENT(Sleeper, Component);
    void OnApplicationPause() override { story += "pause "; }
    void OnApplicationResume() override { story += "resume "; }
    std::string story;
};
DESCRIBE(Sleeper) {}

TEST_F(EngineTest, WhoHidesTheGameTwicePausesItOnce) {
    const auto& sleeper = SceneObject::Create("sleeper").Add<Sleeper>();
    // The first false and the repeated values change nothing.
    for (const bool hidden : {false, true, true, false, false}) GetEngine().TellHidden(hidden);
    EXPECT_EQ(sleeper.story, "pause resume ");
}

} // namespace
} // namespace engine
