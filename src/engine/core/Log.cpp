/*
 * Hands a log line to the living listeners in the order of their construction, then to stderr
 * unless one of them silences it. Listeners enter the shared list in their constructor and leave
 * it in their destructor. A failed assertion bypasses them: it goes straight to stderr and ends
 * the program.
 */
#include "engine/core/Log.h"

#include "engine/core/Assert.h"

#include <cstdio>
#include <cstdlib>
#include <vector>

namespace engine {
namespace {

// Plain pointers that own nothing. With constinit the list is ready before any listener of static
// lifetime is constructed.
constinit std::vector<LogListener*> gListeners;

std::string_view Prefix(LogLevel level) {
    switch (level) {
    case LogLevel::Info: return "";
    case LogLevel::Warning: return "warning: ";
    case LogLevel::Error: return "error: ";
    case LogLevel::Exception: return "exception: ";
    }
    return "";
}

} // namespace

void Log(LogLevel level, std::string_view line) {
    bool silenced = false;
    for (const LogListener* listener : gListeners) {
        listener->mCallback(level, line);
        // Gathered rather than acted on at once, so the later listeners still hear the line.
        silenced |= listener->mTerminal == LogListener::Terminal::Silenced;
    }
    if (silenced) return;
    // Not fmt::print, which throws when the terminal has gone.
    const std::string text = fmt::format("{}{}\n", Prefix(level), line);
    std::fwrite(text.data(), 1, text.size(), stderr);
}

LogListener::LogListener(Callback callback, Terminal terminal) : mCallback(std::move(callback)), mTerminal(terminal) {
    gListeners.push_back(this);
}

LogListener::~LogListener() {
    std::erase(gListeners, this);
}

void AssertionFailed(const char* claim, std::source_location where) {
    fmt::print(stderr, "{}:{}: assertion failed: {}\n  in {}\n", where.file_name(), where.line(), claim,
               where.function_name());
    std::abort();
}

} // namespace engine
