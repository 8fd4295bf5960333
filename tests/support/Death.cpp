/*
 * Calls a function when a fatal signal arrives, and can print the calls that have led to a place.
 * `BeforeDeath` stores the function and sets the handlers; `OnSignal` calls it and then lets the
 * signal take its usual course. `PrintOurLines` hands the addresses on the stack to a symbolizer
 * and filters what comes back.
 */
#include "support/Death.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>

#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

void (*gTell)() = nullptr;

void OnSignal(int signal) {
    gTell();
    // With the default action back, the raised signal ends the program, and its parent still sees
    // which signal it was.
    std::signal(signal, SIG_DFL);
    std::raise(signal);
}

void HearOf(int signal) {
    struct sigaction action{};
    action.sa_handler = OnSignal;
    // SA_NODEFER leaves the signal unblocked in its own handler, so a second fault within `gTell`
    // enters the handler again. SA_ONSTACK moves the handler to the spare stack where one is set.
    action.sa_flags = SA_ONSTACK | SA_NODEFER;
    sigaction(signal, &action, nullptr);
}

} // namespace

void BeforeDeath(void (*tell)()) {
    gTell = tell;
#if __has_feature(address_sanitizer)
    __sanitizer_set_death_callback(tell);
#else
    // After an endless recursion the program's own stack is full.
    static std::array<char, 1 << 18> spareStack;
    const stack_t stack{.ss_sp = spareStack.data(), .ss_size = spareStack.size()};
    sigaltstack(&stack, nullptr);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL}) HearOf(signal);
#endif
    for (const int signal : {SIGABRT, SIGALRM}) HearOf(signal);
}

void PrintOurLines() {
    std::array<void*, 100> frames{};
    const int count = backtrace(frames.data(), frames.size());
    Dl_info ours{};
    dladdr(reinterpret_cast<const void*>(&PrintOurLines), &ours);

    std::string command = fmt::format("llvm-symbolizer-19 --obj=/proc/{}/exe", getpid());
    int foreign = 0;
    bool isCall = true; // It returns behind its line, while the one that the signal has interrupted stands on it.
    for (const void* frame : std::span(frames).first(count)) {
        Dl_info place{};
        const bool isOurs = dladdr(frame, &place) && place.dli_fbase == ours.dli_fbase;
        const ptrdiff_t offset = static_cast<const char*>(frame) - static_cast<char*>(ours.dli_fbase);
        // `isCall` counts as 1: a return to 0x1a45 is looked up as 0x1a44, which still lies within
        // the call.
        if (isOurs) command += fmt::format(" {:#x}", offset - isCall);
        // The first foreign frame is taken for the one through which the signal came in, so the
        // address after it is used as it is. After later foreign frames one is subtracted again.
        isCall = isOurs || ++foreign > 1;
    }
    constexpr std::string_view kHere = "tests/support/Death.cpp";
    // sizeof counts the closing zero, hence the 1: `/p/tests/support/Death.cpp` leaves `/p/`,
    // which is cut from the printed paths.
    const std::string_view project = std::string_view(__FILE__).substr(0, sizeof(__FILE__) - 1 - kHere.size());
    // Each function's name stands above its place, with an empty line between the frames.
    constexpr const char* kOurLines = R"({} | sed -n '/^$/d; N; /support.\(main\|Death\).cpp/d; /AssertionFailed/d
                                                      s~^\(.*\)\n{}\(.*\):[0-9]*$~  \2 \1~p')";
    std::system(fmt::format(kOurLines, command, project).c_str());
}
