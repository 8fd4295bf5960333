#pragma once

#include "engine/core/Log.h"
#include "game/frame/Format.h"

#include <exception>

/// Lines for developers, marked "[DLogger]". Formats are those of `Text::Format`; a leading T adds the local time.
namespace game::DLogger {

/// The players' program switches them off, unless it is started with --developer.
void ShowDebugLines(bool shown);
bool ShowsDebugLines();

namespace detail {

void Write(LogLevel level, std::string_view line);
void WriteTimed(LogLevel level, std::string_view color, std::string_view line);

} // namespace detail

void Log(std::string_view format, const auto&... arguments) {
    detail::Write(LogLevel::Info, Text::Format(format, arguments...));
}

void Warning(std::string_view format, const auto&... arguments) {
    detail::Write(LogLevel::Warning, Text::Format(format, arguments...));
}

void Error(std::string_view format, const auto&... arguments) {
    detail::Write(LogLevel::Error, "<color=red>" + Text::Format(format, arguments...) + "</color>");
}

void TLog(std::string_view format, const auto&... arguments) {
    detail::WriteTimed(LogLevel::Info, "green", Text::Format(format, arguments...));
}

void TLogNetwork(std::string_view format, const auto&... arguments) {
    detail::WriteTimed(LogLevel::Info, "blue", Text::Format(format, arguments...));
}

void TError(std::string_view format, const auto&... arguments) {
    detail::WriteTimed(LogLevel::Error, "red", Text::Format(format, arguments...));
}

void Exception(const std::exception& exception);
/// The text as it stands, and how many whole mebibytes are allocated.
void ProfileLog(std::string_view text);

} // namespace game::DLogger
