#pragma once

#include <cstdint>

namespace game {

/// Whole Unix seconds; what is left over is cut off toward zero.
constexpr int64_t GetUnixTimestamp(int64_t unixMilliseconds) {
    return unixMilliseconds / 1000;
}

/// The slot from 1 to 7 of a day that is counted from 1: day 8 gives 1, days 0 and 14 give 7.
constexpr int GetDayOfWeek(int day) {
    return day % 7 == 0 ? 7 : day % 7;
}

} // namespace game
