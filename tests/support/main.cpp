// Runs the tests whose name holds the first argument, in any letter case.
// A test that passes takes one line; one that fails also shows what the game has logged meanwhile.

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "support/Death.h"
#include "support/EngineTest.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <cstdio>
#include <optional>

namespace {

class Printer final : public testing::EmptyTestEventListener {
public:
    /// For when the program dies in the middle of a test. If telling makes it die again, that tells only the name.
    void TellTheLast() {
        if (!testing::UnitTest::GetInstance()->current_test_info() || testing::internal::InDeathTestChild()) return;
        if (!std::exchange(mIsTelling, true)) {
            alarm(60); // With a broken heap it may hang.
            fmt::print("{}{}", mSaid, engine::ProblemsOfThisTest());
            std::fflush(stdout);
            PrintOurLines();
        }
        std::ignore = write(STDOUT_FILENO, mLastWord.data(), mLastWord.size());
    }

private:
    void OnTestStart(const testing::TestInfo& test) override {
        mSaid.clear();
        mLastWord = fmt::format("FAILED {}.{}, and the program died\n", test.test_suite_name(), test.name());
        mLog.emplace([this](engine::LogLevel, std::string_view line) { mSaid += fmt::format("  log: {}\n", line); },
                     engine::LogListener::Terminal::Silenced);
    }

    void OnTestPartResult(const testing::TestPartResult& part) override {
        if (part.failed())
            fmt::print("{}:{}: {}\n", part.file_name() ? part.file_name() : "", part.line_number(), part.message());
        std::fflush(stdout);
    }

    void OnTestEnd(const testing::TestInfo& test) override {
        mLog.reset();
        if (test.result()->Skipped()) return;
        const bool passed = test.result()->Passed();
        fmt::print("{}{} {}.{}\n", passed ? "" : mSaid, passed ? "passed" : "FAILED", test.test_suite_name(),
                   test.name());
        std::fflush(stdout);
    }

    std::optional<engine::LogListener> mLog;
    std::string mSaid;
    std::string mLastWord;
    bool mIsTelling = false;
};

Printer* printer = nullptr;

std::string FilterFor(const std::string& word) {
    std::string filter;
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int s = 0; s < all.total_test_suite_count(); ++s) {
        const testing::TestSuite& suite = *all.GetTestSuite(s);
        for (int t = 0; t < suite.total_test_count(); ++t) {
            const std::string name = fmt::format("{}.{}", suite.name(), suite.GetTestInfo(t)->name());
            if (engine::ToLowerAscii(name).find(engine::ToLowerAscii(word)) != std::string::npos) filter += name + ':';
        }
    }
    return filter + "nothing else";
}

} // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    GTEST_FLAG_SET(catch_exceptions, false); // Caught, one wouldn't say where it was thrown.
    if (argc > 1 && *argv[1]) GTEST_FLAG_SET(filter, FilterFor(argv[1]));

    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    printer = new Printer;
    listeners.Append(printer);
    BeforeDeath([] { printer->TellTheLast(); });
    return RUN_ALL_TESTS();
}
