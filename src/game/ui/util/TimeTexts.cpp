/*
 * Turns seconds into texts, either as a count of the largest unit or as a clock. The worded ones
 * share their thresholds and drop the fraction, except that the challenge text rounds days up and
 * shows a clock below them. The clock ones split the time by whole-number division and fill in a
 * fixed pattern.
 */
#include "game/ui/util/TimeTexts.h"

#include "game/frame/Format.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"

#include <cmath>

namespace game::UIUtils {
namespace {

constexpr int64_t kMinute = 60;
constexpr int64_t kHour = 60 * kMinute;
constexpr int64_t kDay = 24 * kHour;

// One set of texts for the same four cases, `less` being the one for a minute or under.
struct Wording {
    TextId days;
    TextId hours;
    TextId minutes;
    TextId less;
};

constexpr Wording kLeft{TextId::DaysLeft, TextId::HoursLeft, TextId::MinutesLeft, TextId::AlmostOver};
constexpr Wording kBare{TextId::Days, TextId::Hours, TextId::Minutes, TextId::UnderAMinute};
constexpr Wording kAgo{TextId::DaysAgo, TextId::HoursAgo, TextId::MinutesAgo, TextId::JustNow};

float InUnits(int64_t second, int64_t unit) {
    return static_cast<float>(second) / static_cast<float>(unit);
}

std::string Worded(TextId text, float count) {
    return FilledText(text, static_cast<int64_t>(count));
}

std::string InLargestUnit(int64_t second, const Wording& wording) {
    // The comparisons are strict: 86400 seconds are 24 hours, 3600 are 60 minutes, and 60 fall to
    // `less`, as do zero and negative times.
    if (second > kDay) return Worded(wording.days, InUnits(second, kDay));
    if (second > kHour) return Worded(wording.hours, InUnits(second, kHour));
    if (second > kMinute) return Worded(wording.minutes, InUnits(second, kMinute));
    return std::string(TextTables::GetText(wording.less));
}

} // namespace

std::string GetRemainTime(int64_t second, bool oneLine) {
    return InLargestUnit(second, oneLine ? kLeft : kBare);
}

std::string GetRemainTimeChallenge(int64_t second) {
    // 90000 seconds are 1.04 days and read as 2. Further down, 86400 gives "24:00" and 119 gives
    // "00:01", without its seconds.
    if (second > kDay) return Worded(kLeft.days, std::ceil(InUnits(second, kDay)));
    if (second > kMinute) return Text::Format("{0:d2}:{1:d2}", second / kHour, second / kMinute % 60);
    return std::string(TextTables::GetText(kLeft.less));
}

std::string GetLastTime(int64_t second) {
    return InLargestUnit(second, kAgo);
}

std::string GetTimeString(int64_t time, TimeStringType type) {
    const int64_t seconds = time % 60;
    // Not wrapped at the hour, for the pattern that shows no hours; the longer ones take the
    // remainder. Hours likewise run past 24 in the third pattern: 90125 gives "25:02:05".
    const int64_t minutes = time / kMinute;
    const int64_t hours = time / kHour;
    switch (type) {
    case TimeStringType::LongTimePattern1: return Text::Format("{0:d2}", seconds);
    case TimeStringType::LongTimePattern2: return Text::Format("{0:d2}:{1:d2}", minutes, seconds);
    case TimeStringType::LongTimePattern3: return Text::Format("{0:d2}:{1:d2}:{2:d2}", hours, minutes % 60, seconds);
    case TimeStringType::LongTimePattern4:
        return Text::Format("{0}D {1:d2}:{2:d2}:{3:d2}", time / kDay, hours % 24, minutes % 60, seconds);
    }
    return {};
}

std::string GetTimeStringAuto(int64_t time) {
    // An hour on the dot already shows hours here: 3599 gives "59:59", 3600 gives "01:00:00".
    return GetTimeString(time, time < kHour ? TimeStringType::LongTimePattern2 : TimeStringType::LongTimePattern3);
}

} // namespace game::UIUtils
