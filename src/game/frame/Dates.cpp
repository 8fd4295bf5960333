/*
 * Converts between DateTime, Unix times and dates packed into decimal digits. Input out of range
 * gives a limit or kZeroDate instead of an error.
 */
#include "game/frame/Dates.h"

#include <algorithm>

namespace game::UIUtils {

using namespace std::chrono;

int DateConvertIntTime(DateTime time) {
    // Rounds down, not toward zero, so times before 1970 keep their day: 23:00 on 31 December 1969
    // gives 19691231, not 19700101.
    const year_month_day date(floor<days>(time));
    return int{date.year()} * 10'000 + static_cast<int>(unsigned{date.month()} * 100 + unsigned{date.day()});
}

int DateConvertIntMonthTime(int64_t second) {
    return DateConvertIntTime(GetUnixTime(second)) / 100;
}

DateTime GetDateTimeFromIntDate(int date) {
    if (date < 1000'00'00 || date > 9999'99'99) return kZeroDate;
    // 20230229 splits into 2023, 2 and 29, which is no real day and so gives kZeroDate.
    const year_month_day parsed = year(date / 10'000) / (date / 100 % 100) / (date % 100);
    return parsed.ok() ? sys_days(parsed) : kZeroDate;
}

DateTime GetUnixTime(int64_t second) {
    // A server or a save may hold any number, and its milliseconds must not overflow.
    constexpr seconds kFirst = floor<seconds>(kZeroDate.time_since_epoch());
    // The last second of the year 9999, so a packed date stays within eight digits.
    constexpr seconds kLast = sys_days(year(10'000) / 1 / 1).time_since_epoch() - seconds(1);
    return DateTime(std::clamp(seconds(second), kFirst, kLast));
}

int64_t GetUnixTimestamp(DateTime dateTime) {
    return game::GetUnixTimestamp(GetUnixTimestampMilliseconds(dateTime));
}

int64_t GetUnixTimestampMilliseconds(DateTime dateTime) {
    return dateTime.time_since_epoch().count();
}

} // namespace game::UIUtils
