/*
 * Passes developers' lines to the engine's log. Timed lines go through Write as well, so one
 * switch governs both kinds, but Exception goes straight to the engine and is logged even when the
 * switch is off.
 */
#include "game/frame/DLogger.h"

#include "engine/core/Clock.h"
#include "engine/device/System.h"

#include <fmt/chrono.h>

namespace game::DLogger {

namespace {

bool gShowsDebugLines = true;

} // namespace

void ShowDebugLines(bool shown) {
    gShowsDebugLines = shown;
}

bool ShowsDebugLines() {
    return gShowsDebugLines;
}

void detail::Write(LogLevel level, std::string_view line) {
    if (gShowsDebugLines) engine::Log(level, fmt::format("[DLogger] {}", line));
}

void detail::WriteTimed(LogLevel level, std::string_view color, std::string_view line) {
    // Lines can be timed before the game's clock exists, by the system's time.
    const std::time_t now = Clock::Exists() ? Clock::Get().UtcSeconds() : std::time(nullptr);
    Write(level, fmt::format("<color={}>[{:%Y-%m-%d-%H:%M:%S}]</color> {}", color, fmt::localtime(now), line));
}

void Exception(const std::exception& exception) {
    engine::Log(LogLevel::Exception, exception.what());
}

void ProfileLog(std::string_view text) {
    // The shift drops fractions: 5,767,168 bytes, or 5.5 mebibytes, show as 5.
    TLog("{0} TotalAllocatedMemory:[{1}]MB", text, AskHeap().usedBytes >> 20);
}

} // namespace game::DLogger
