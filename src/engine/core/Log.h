#pragma once

#include <fmt/core.h>

#include <functional>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error, Exception };

/// Writes one line to the terminal, as it stands. Main thread only while a `LogListener` lives.
void Log(LogLevel level, std::string_view line);

template <class... Args> void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
    Log(LogLevel::Info, fmt::vformat(format, fmt::make_format_args(args...)));
}

template <class... Args> void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
    Log(LogLevel::Warning, fmt::vformat(format, fmt::make_format_args(args...)));
}

template <class... Args> void LogError(fmt::format_string<Args...> format, Args&&... args) {
    Log(LogLevel::Error, fmt::vformat(format, fmt::make_format_args(args...)));
}

/// Hears every line for as long as it lives.
class LogListener {
public:
    enum class Terminal { HearsToo, Silenced };
    using Callback = std::function<void(LogLevel, std::string_view)>;

    explicit LogListener(Callback callback, Terminal terminal = Terminal::HearsToo);
    ~LogListener();
    LogListener(const LogListener&) = delete;
    LogListener& operator=(const LogListener&) = delete;

private:
    friend void Log(LogLevel, std::string_view);

    Callback mCallback;
    Terminal mTerminal;
};

} // namespace engine
