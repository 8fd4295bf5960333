#pragma once

#include "engine/Engine.h"
#include "engine/core/Problem.h"

#include <gtest/gtest.h>

namespace engine {

/// The options of an engine without a screen that sees the game's content.
EngineOptions HeadlessOptions();

/// What the running test's engine has reported as bad: the likely reason if the program dies in it.
std::string ProblemsOfThisTest();

/// A test with a fresh engine. It fails if content was reported as bad and the test didn't look at that.
class EngineTest : public testing::Test {
protected:
    explicit EngineTest(EngineOptions options = HeadlessOptions());
    ~EngineTest() override;

    void Tick(int count = 1);
    void TickFor(float seconds);
    /// False if it still doesn't hold after so many seconds.
    [[nodiscard]] bool TickUntil(const std::function<bool()>& condition, float seconds = 10);

    /// Lays a file over the content, for this test alone.
    void AddContent(std::string_view path, std::string_view text);
    /// What was reported since the last call, a line for each problem.
    std::string TakeProblems();

    Engine& GetEngine() { return mEngine; }

private:
    ProblemCollector mProblems;
    size_t mProblemsTaken = 0;
    TemporaryFolder mOwnContent;
    Engine mEngine;
};

} // namespace engine
