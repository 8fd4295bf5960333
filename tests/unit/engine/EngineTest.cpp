#include "support/EngineTest.h"

#include <thread>

namespace engine {
namespace {

using EngineQueue = EngineTest;

TEST_F(EngineQueue, WhatOtherThreadsPostRunsOnTheMainOneUntilNothingIsLeft) {
    const std::thread::id mainThread = std::this_thread::get_id();
    int ranOnMain = 0;
    const auto count = [&] { ranOnMain += std::this_thread::get_id() == mainThread; };
    const auto postMany = [&] {
        for (int i = 0; i < 500; ++i) GetEngine().Post([&] { GetEngine().Post(count); });
    };
    {
        const std::jthread one(postMany);
        const std::jthread other(postMany);
    }
    EXPECT_EQ(ranOnMain, 0);
    GetEngine().Tick();
    EXPECT_EQ(ranOnMain, 1000);
}

} // namespace
} // namespace engine
