// Runs the tests whose name holds the first argument, in any letter case.
// A test that passes takes one line; one that fails also shows what the game has logged meanwhile.

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "support/EngineTest.h"

#include <gtest/gtest.h>

#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>

#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

/// Prints the lines of ours that have led here, the innermost first.
void TellWhere() {
    std::array<void*, 100> frames{};
    const int count = backtrace(frames.data(), frames.size());
    Dl_info ours{};
    dladdr(reinterpret_cast<const void*>(&TellWhere), &ours);

    std::string command = fmt::format("llvm-symbolizer-19 --pretty-print --obj=/proc/{}/exe", getpid());
    int foreign = 0;
    bool isCall = true; // It returns behind its line, while the one that the signal has interrupted stands on it.
    for (const void* frame : std::span(frames).first(count)) {
        Dl_info place{};
        const bool isOurs = dladdr(frame, &place) && place.dli_fbase == ours.dli_fbase;
        const ptrdiff_t offset = static_cast<const char*>(frame) - static_cast<char*>(ours.dli_fbase);
        if (isOurs) command += fmt::format(" {:#x}", offset - isCall);
        isCall = isOurs || ++foreign > 1;
    }
    constexpr const char* kOurLines = R"(/support.main.cpp|AssertionFailed/d
                                         s~^( .inlined by. )?(.*) at .*/((src|tools|tests)/.*):[0-9]+$~  \3 \2~p)";
    std::system(fmt::format("{} | sed -nE '{}'", command, kOurLines).c_str());
}

class Printer final : public testing::EmptyTestEventListener {
public:
    /// For when the program dies in the middle of a test.
    void TellTheLast() const {
        const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
        if (!test || testing::internal::InDeathTestChild()) return;
        fmt::print("{}{}", mSaid, engine::ProblemsOfThisTest());
        std::fflush(stdout);
        TellWhere();
        fmt::print("FAILED {}.{}, and the program died\n", test->test_suite_name(), test->name());
        std::fflush(stdout);
    }

private:
    void OnTestStart(const testing::TestInfo&) override {
        mSaid.clear();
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
};

Printer* printer = nullptr;

void OnSignal(int signal) {
    std::signal(signal, SIG_DFL);
    printer->TellTheLast();
    std::raise(signal);
}

void HearOfDeath() {
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] { printer->TellTheLast(); });
#else
    constexpr std::array kDeadly{SIGSEGV, SIGBUS, SIGFPE, SIGILL};
    for (const int signal : kDeadly) std::signal(signal, OnSignal);
#endif
    std::signal(SIGABRT, OnSignal);
}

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
    if (argc > 1 && *argv[1]) GTEST_FLAG_SET(filter, FilterFor(argv[1]));

    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    printer = new Printer;
    listeners.Append(printer);
    HearOfDeath();
    return RUN_ALL_TESTS();
}
