/*
 * Runs a headless engine for each test over the game's content and a temporary folder of the
 * test's own. Problems gather in a collector, a running index marks how many the test has taken,
 * and the destructor fails the test if others remain. While a fixture lives, a pointer to its
 * collector lets code outside read them.
 */
#include "support/EngineTest.h"

#include "engine/core/Clock.h"
#include "game/packages/Folders.h"

namespace engine {
namespace {

EngineOptions WithFolder(EngineOptions options, const Path& folder) {
    options.contentFolders.push_back(folder);
    return options;
}

const ProblemCollector* gProblems = nullptr;

} // namespace

std::string ProblemsOfThisTest() {
    return gProblems ? gProblems->ToString() : "";
}

EngineOptions HeadlessOptions() {
    return {.contentFolders = game::ContentFolders()};
}

// The folder's member is declared before the engine, so it exists when its path is handed over.
EngineTest::EngineTest(EngineOptions options) : mEngine(WithFolder(std::move(options), mOwnContent.Where())) {
    gProblems = &mProblems;
}

EngineTest::~EngineTest() {
    EXPECT_EQ(TakeProblems(), "");
    gProblems = nullptr;
}

void EngineTest::Tick(int count) {
    for (int i = 0; i < count; ++i) mEngine.Tick();
}

void EngineTest::TickFor(float seconds) {
    Tick(static_cast<int>(std::lround(seconds * kTicksPerSecond)));
}

bool EngineTest::TickUntil(const std::function<bool()>& condition, float seconds) {
    // Real time bounds the wait, so a condition that never holds can't hang the test.
    const Deadline deadline = Clock::Get().After(seconds, Time::Real);
    while (!condition() && !Clock::Get().Reached(deadline)) Tick();
    return condition();
}

void EngineTest::AddContent(std::string_view path, std::string_view text) {
    ASSERT_TRUE(WriteFile(mOwnContent / path, text));
}

std::string EngineTest::TakeProblems() {
    std::string lines;
    while (mProblemsTaken < mProblems.Problems().size())
        lines += mProblems.Problems()[mProblemsTaken++].ToString() + '\n';
    return lines;
}

} // namespace engine
