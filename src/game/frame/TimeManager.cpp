#include "game/frame/TimeManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "game/frame/LoginState.h"

namespace game {
namespace {

using namespace std::chrono;

constexpr seconds kTimeZoneChangeCoolTime = days(7);
/// No place is further from UTC; only a damaged save or answer says so.
constexpr int64_t kLargestGap = seconds(days(1)).count();
/// By so many seconds a clock may be wrong without anybody having set it.
constexpr int64_t kClocksDiffer = 600;
constexpr int64_t kDay = seconds(days(1)).count();
/// Every zone's midnight, and every change of its clocks, falls on a quarter of an hour.
constexpr int64_t kQuarter = 900;

} // namespace

DESCRIBE(TimeManager) {}

int64_t TimeManager::DeviceTime() {
    return Clock::Get().UtcSeconds();
}

int64_t TimeManager::DeviceMilliseconds() {
    return Clock::Get().UtcMilliseconds();
}

DateTime TimeManager::DeviceDateTime() {
    return DateTime(milliseconds(DeviceMilliseconds()));
}

void TimeManager::SetRealServerTime(int64_t serverTime) {
    mIsServerTimeNews |= !IsResponseServerTime();
    mSeverTime = serverTime;
    mDifferTime = Clock::Get().Uptime();
}

int64_t TimeManager::ServerTime() {
    return LoginState::Current().loggedIn ? ServerTimeWithoutLogin() : 0;
}

int64_t TimeManager::ServerTimeWithoutLogin() {
    const TimeManager& times = *Instance();
    if (!times.IsResponseServerTime()) return 0;
    return times.mSeverTime + static_cast<int64_t>(std::floor(Clock::Get().Uptime() - times.mDifferTime));
}

int64_t TimeManager::Now() {
    return Instance()->IsResponseServerTime() ? ServerTimeWithoutLogin() : DeviceTime();
}

void TimeManager::StartTime(const PlayerTimeZone& saved) {
    mZone = saved;
    mZone.gap = std::clamp(mZone.gap, -kLargestGap, kLargestGap);
    if (mZone.id.empty()) SetDefaultTimeZone();
    FollowSummerTime();
    mInitializedTimeZone = true;
    SetExpireTimes();
}

void TimeManager::SetDefaultTimeZone() {
    const DeviceFacts device = Device::Get().Facts();
    mZone = {.id = device.timeZone, .gap = device.utcOffsetSeconds};
    mZone.changed = GetLocalTimeLong() - kTimeZoneChangeCoolTime.count();
}

bool TimeManager::SetTimeZone(std::string_view timeZoneId) {
    if (timeZoneId.empty() || timeZoneId == mZone.id) return false;
    if (GetTimeZoneChangeAfterTIme() < kTimeZoneChangeCoolTime) return false;

    mZone = {.id = std::string(timeZoneId), .gap = Device::Get().Facts().utcOffsetSeconds, .day = mDayExpire};
    mZone.changed = GetLocalTimeLong();
    SetExpireTimes();
    return true;
}

seconds TimeManager::GetTimeZoneChangeAfterTIme() const {
    const auto since = floor<seconds>(GetLocalTime() - UIUtils::GetUnixTime(mZone.changed));
    // Local time goes back by itself when summer ends, and older versions stored the moment in UTC.
    return since < -days(1) ? seconds::max() : since;
}

DateTime TimeManager::GetLocalTimeFromUnix(int64_t unixTime) const {
    return UIUtils::GetUnixTime(unixTime) + seconds(mZone.gap);
}

/// On a wrong date the device may have the offset of another season.
void TimeManager::FollowSummerTime() {
    const bool isDateRight = std::abs(DeviceTime() - Now()) < seconds(days(1)).count();
    const DeviceFacts device = Device::Get().Facts();
    if (isDateRight && device.timeZone == mZone.id) mZone.gap = device.utcOffsetSeconds;
}

void TimeManager::SetExpireTimes() {
    DateTime localNow = GetLocalTime();
    // After a journey west the day that had begun goes on. It leads back by a day, or over the date line by two.
    const DateTime begun = UIUtils::GetDateTimeFromIntDate(mZone.day) - days(1);
    const bool isClockWrong = GetTimeZoneChangeAfterTIme() == seconds::max();
    if (!isClockWrong && begun < localNow + days(2)) localNow = std::max(localNow, begun);
    mNextLook = (Now() / kQuarter + 1) * kQuarter;
    mDayExprieLong = GetNextDayTimeUnixTimestamp(localNow);
    mDayExpire = GetNextDayIntTime(localNow);
    mWeekExpire = GetNextWeekIntTime(localNow);
    mMonthExpire = GetNextMonthIntTime(localNow);
}

bool TimeManager::IsTooFar(int64_t end, int64_t longest) const {
    return end > Now() + longest + kClocksDiffer;
}

int64_t TimeManager::SecondsLeft(int64_t end, int64_t longest) const {
    const int64_t now = Now();
    return IsTooFar(end, longest) ? 0 : std::max(end, now) - now;
}

/// Here the device's clock alone can't tell what is too far: whoever set it back would get the gifts of the day again.
bool TimeManager::IsPeriodOver(int64_t end, int64_t presentEnd, days longest) const {
    constexpr days kZonesDiffer{2};
    return end < presentEnd || (IsResponseServerTime() && IsTooFar(end, seconds(longest + kZonesDiffer).count()));
}

/// If the days go on as the present one.
int64_t TimeManager::EndOf(int date) const {
    const auto daysAhead = UIUtils::GetDateTimeFromIntDate(date) - UIUtils::GetDateTimeFromIntDate(mDayExpire);
    return mDayExprieLong + floor<seconds>(daysAhead).count();
}

/// When the date of a stored day ends here. Its end is a midnight, so it tells the zone in which it was named. But
/// zones that are a whole day apart look alike: it was the present one, or else one between Hawaii and New Zealand.
int64_t TimeManager::EndHere(int64_t dayEnd) const {
    constexpr int64_t kFurthestEast = seconds(hours(14)).count();
    int64_t east = (mDayExprieLong % kDay - dayEnd % kDay + kDay) % kDay;
    if (east > 0 && mZone.gap + east >= kFurthestEast) east -= kDay;
    return dayEnd + east;
}

bool TimeManager::IsDayExpireOver(int64_t time) const {
    return IsPeriodOver(EndHere(time), mDayExprieLong, days(1));
}

bool TimeManager::IsToday(int64_t dayEnd) const {
    return EndHere(dayEnd) == mDayExprieLong;
}

bool TimeManager::IsDateOver(int date) const {
    return IsDayExpireOver(EndOf(date));
}

bool TimeManager::IsWeekOver(int date) const {
    return IsPeriodOver(EndOf(date), EndOf(mWeekExpire), days(7));
}

bool TimeManager::IsMonthOver(int date) const {
    return IsPeriodOver(EndOf(date), EndOf(mMonthExpire), days(31));
}

int64_t TimeManager::GetNextDayTimeUnixTimestamp(DateTime localNow) const {
    return UIUtils::GetUnixTimestamp(floor<days>(localNow) + days(1)) - mZone.gap;
}

int TimeManager::GetNextDayIntTime(DateTime localNow) {
    return UIUtils::DateConvertIntTime(localNow + days(1));
}

int TimeManager::GetNextWeekIntTime(DateTime localNow) {
    const sys_days tomorrow = floor<days>(localNow) + days(1);
    return UIUtils::DateConvertIntTime(tomorrow + (Monday - weekday(tomorrow)));
}

int TimeManager::GetNextMonthIntTime(DateTime localNow) {
    const year_month_day today(floor<days>(localNow));
    return UIUtils::DateConvertIntTime(sys_days(today.year() / today.month() / 1 + months(1)));
}

void TimeManager::Update() {
    const int64_t now = Now();
    const bool wasClockSetBack = now < mNextLook - kQuarter - kClocksDiffer;
    const bool isLookDue = now >= mNextLook || wasClockSetBack || mIsServerTimeNews;
    if (!mInitializedTimeZone || !isLookDue) return;
    const int formerDay = mDayExpire;
    FollowSummerTime();
    SetExpireTimes();
    if (std::exchange(mIsServerTimeNews, false) || mDayExpire != formerDay) mEvents.Invoke<EventTimeDayChange>();
}

void TimeManager::ResetTimeScale() {
    mTimeEventScale = 1;
    SetGameTimeScale(1);
}

void TimeManager::SetGameTimeScale(float scale) {
    mGameTimeScale = scale;
    Clock::Get().SetTimeScale(mGameTimeScale * mTimeEventScale);
}

void TimeManager::SetEventTimeScale(float scale) {
    mTimeEventScale = scale;
    SetGameTimeScale(mGameTimeScale);
}

float TimeManager::TimeScale() {
    return Clock::Get().TimeScale();
}

} // namespace game
