#pragma once

#include "game/frame/Timestamps.h"

#include <chrono>

namespace game {

/// A date and a time of day, in no zone.
using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;

/// What stands for "no date".
constexpr DateTime kZeroDate = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);

namespace UIUtils {

/// 20240229
int DateConvertIntTime(DateTime time);
/// 202402, of a Unix time in UTC.
int DateConvertIntMonthTime(int64_t second);
/// From eight digits like 20240229; `kZeroDate` if they name no day.
DateTime GetDateTimeFromIntDate(int date);

DateTime GetUnixTime(int64_t second);
/// Whole seconds, cut off toward zero.
int64_t GetUnixTimestamp(DateTime dateTime);
int64_t GetUnixTimestampMilliseconds(DateTime dateTime);

using game::GetDayOfWeek;

} // namespace UIUtils
} // namespace game
