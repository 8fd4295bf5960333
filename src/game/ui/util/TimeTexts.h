#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class TimeStringType {
    LongTimePattern1, ///< "05": the seconds of the minute.
    LongTimePattern2, ///< "62:05"
    LongTimePattern3, ///< "01:02:05"
    LongTimePattern4, ///< "1D 01:02:05"
};

/// All times are seconds. A unit is used once more than one of it is left: a day on the dot still reads as 24 hours.
namespace UIUtils {

/// "3d left" in one line, otherwise just "3d".
std::string GetRemainTime(int64_t second, bool oneLine);
/// Days rounded up, and within the last day "hh:mm".
std::string GetRemainTimeChallenge(int64_t second);
/// "3d ago"
std::string GetLastTime(int64_t second);

std::string GetTimeString(int64_t time, TimeStringType type);
/// "mm:ss", with hours in front from one hour on.
std::string GetTimeStringAuto(int64_t time);

} // namespace UIUtils
} // namespace game
