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

    std::string command = fmt::format("llvm-symbolizer-19 --obj=/proc/{}/exe", getpid());
    int foreign = 0;
    bool isCall = true; // It returns behind its line, while the one that the signal has interrupted stands on it.
    for (const void* frame : std::span(frames).first(count)) {
        Dl_info place{};
        const bool isOurs = dladdr(frame, &place) && place.dli_fbase == ours.dli_fbase;
        const ptrdiff_t offset = static_cast<const char*>(frame) - static_cast<char*>(ours.dli_fbase);
        if (isOurs) command += fmt::format(" {:#x}", offset - isCall);
        isCall = isOurs || ++foreign > 1;
    }
    constexpr std::string_view kHere = "tests/support/main.cpp";
    const std::string_view project = std::string_view(__FILE__).substr(0, sizeof(__FILE__) - 1 - kHere.size());
    // Each function's name stands above its place, with an empty line between the frames.
    constexpr const char* kOurLines = R"({} | sed -n '/^$/d; N; /support.main.cpp/d; /AssertionFailed/d
                                                      s~^\(.*\)\n{}\(.*\):[0-9]*$~  \2 \1~p')";
    std::system(fmt::format(kOurLines, command, project).c_str());
}

class Printer final : public testing::EmptyTestEventListener {
public:
    /// For when the program dies in the middle of a test. If telling makes it die again, that tells only the name.
    void TellTheLast() {
        if (!testing::UnitTest::GetInstance()->current_test_info() || testing::internal::InDeathTestChild()) return;
        if (!std::exchange(mIsTelling, true)) {
            alarm(60); // With a broken heap it may hang.
            fmt::print("{}{}", mSaid, engine::ProblemsOfThisTest());
            std::fflush(stdout);
            TellWhere();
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

void OnSignal(int signal) {
    printer->TellTheLast();
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

void HearOf(int signal) {
    struct sigaction action{};
    action.sa_handler = OnSignal;
    action.sa_flags = SA_ONSTACK | SA_NODEFER;
    sigaction(signal, &action, nullptr);
}

void HearOfDeath() {
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback([] { printer->TellTheLast(); });
#else
    // After an endless recursion the program's own stack is full.
    static std::array<char, 1 << 18> spareStack;
    const stack_t stack{.ss_sp = spareStack.data(), .ss_size = spareStack.size()};
    sigaltstack(&stack, nullptr);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL}) HearOf(signal);
#endif
    for (const int signal : {SIGABRT, SIGALRM}) HearOf(signal);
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
    GTEST_FLAG_SET(catch_exceptions, false); // Caught, one wouldn't say where it was thrown.
    if (argc > 1 && *argv[1]) GTEST_FLAG_SET(filter, FilterFor(argv[1]));

    testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    printer = new Printer;
    listeners.Append(printer);
    HearOfDeath();
    return RUN_ALL_TESTS();
}
