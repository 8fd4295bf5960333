#pragma once

#include "game/frame/Dates.h"
#include "game/frame/MonoSingleton.h"
#include "game/frame/TimeEvents.h"

namespace game {

/// The zone by which the player's days begin. The save keeps it, and hands it in.
struct PlayerTimeZone {
    std::string id;      ///< As the device names it; empty while none is chosen.
    int64_t gap = 0;     ///< Seconds east of UTC, at present: summer time changes it.
    int64_t changed = 0; ///< The local time of the last change, counted like Unix seconds.
    int day = 0;         ///< The `DayExpire` at that moment.
};

/// The game's clocks, the player's day, and the pause. Times are Unix seconds; an int date is 20270301.
class TimeManager : public MonoSingleton<TimeManager> {
    COMPONENT(TimeManager, Component);

public:
    // The device's clock. The player can set it.
    static int64_t DeviceTime();
    static int64_t DeviceMilliseconds();
    static DateTime DeviceDateTime();
    static int64_t GetLogDate() { return DeviceTime(); }

    // The server's clock: what it last said, and the true time since then. 0 until it has said anything.
    void SetRealServerTime(int64_t serverTime);
    /// 0 also while the player is logged out.
    static int64_t ServerTime();
    static int64_t ServerTimeWithoutLogin();
    bool IsResponseServerTime() const { return mSeverTime != 0; }
    /// The server's clock, or the device's until the server has said anything. Days, waits and all that goes on without
    /// the player go by this one.
    static int64_t Now();

    // Older names of these clocks, for code that expects them. "Current" is the device's, "Real" the server's.
    static int64_t GetCurrentServerTimeLong() { return DeviceTime(); }
    static int64_t GetCurrentServerTimeMilliseconds() { return DeviceMilliseconds(); }
    static DateTime GetCurrentServerDateTime() { return DeviceDateTime(); }
    static int64_t GetRealServerTimeLong() { return ServerTime(); }
    static int64_t GetRealServerTimeLongNotCheckLoggedIn() { return ServerTimeWithoutLogin(); }

    // The zone. `CachingManager::StartTime` and `CachingManager::SetTimeZone` call these and store the outcome.
    /// From now on days change, back too when a clock turns out to have run ahead. Without a saved zone it takes the
    /// device's. In the device's own zone the offset is the device's, and goes on and back with its summer time.
    void StartTime(const PlayerTimeZone& saved);
    /// The device's zone, which may be changed again at once.
    void SetDefaultTimeZone();
    /// Refuses the zone in use, and a change within seven days of the last. Its midnight holds at once. Where it's
    /// still the day before, the day that had begun goes on until it ends there: so no date comes twice.
    bool SetTimeZone(std::string_view timeZoneId);
    const PlayerTimeZone& Zone() const { return mZone; }
    const std::string& GetTimeZoneId() const { return mZone.id; }
    int64_t GetTimeGap() const { return mZone.gap; }
    /// Without end, if only a clock that ran ahead can have named the last change.
    std::chrono::seconds GetTimeZoneChangeAfterTIme() const;

    DateTime GetLocalTime() const { return GetLocalTimeFromUnix(Now()); }
    int64_t GetLocalTimeLong() const { return Now() + mZone.gap; }
    DateTime GetLocalTimeFromUnix(int64_t unixTime) const;

    // Where the player's day, week and month end; 0 before `StartTime`.
    /// The next local midnight.
    int64_t DayExprieLong() const { return mDayExprieLong; }
    /// The int dates of tomorrow, of the next Monday and of the first of next month.
    int DayExpire() const { return mDayExpire; }
    int WeekExpire() const { return mWeekExpire; }
    int MonthExpire() const { return mMonthExpire; }

    // What lasts until some moment is kept by its end. Ask these whether that has come: an end further ahead than any
    // can be was named by a clock that ran ahead, and is over too. Of a day, a week or a month only the server's clock
    // can tell that. Days are compared by their dates, wherever their ends were named.
    /// Seconds until a wait ends, which takes `longest` at most. 0 when it's over.
    int64_t SecondsLeft(int64_t end, int64_t longest) const;
    /// Whether a stored `DayExprieLong` is that of an earlier day, and whether it is today's.
    bool IsDayExpireOver(int64_t time) const;
    bool IsToday(int64_t dayEnd) const;
    /// When the day before this date ends here.
    int64_t EndOf(int date) const;
    /// The same for a stored `DayExpire`, `WeekExpire` and `MonthExpire`.
    bool IsDateOver(int date) const;
    bool IsWeekOver(int date) const;
    bool IsMonthOver(int date) const;

    // The same ends for any local moment.
    int64_t GetNextDayTimeUnixTimestamp(DateTime localNow) const;
    static int GetNextDayIntTime(DateTime localNow);
    static int GetNextWeekIntTime(DateTime localNow);
    static int GetNextMonthIntTime(DateTime localNow);

    /// `EventTimeDayChange` comes once, however many midnights have passed. It also comes when the server first tells
    /// the time, since some stored days turn out to be over then.
    template <class E, auto Method> void AddTimeEvent(auto& target) { mEvents.Add<E, Method>(target); }
    template <class E, auto Method> void RemoveTimeEvent(const Referable& target) { mEvents.Remove<E, Method>(target); }
    void Terminate() { mEvents.RemoveAll(); }

    // The engine's time scale is the product of the game's and an event's.
    void StopTime() { SetGameTimeScale(0); }
    void ResetTimeScale();
    void SetGameTimeScale(float scale);
    void SetEventTimeScale(float scale);
    static float TimeScale();
    static bool IsChangedTimeScale() { return TimeScale() != 1; }

    void Update() override;

private:
    void FollowSummerTime();
    void SetExpireTimes();
    int64_t EndHere(int64_t dayEnd) const;
    bool IsTooFar(int64_t end, int64_t longest) const;
    bool IsPeriodOver(int64_t end, int64_t presentEnd, std::chrono::days longest) const;

    PlayerTimeZone mZone;
    bool mInitializedTimeZone = false;
    int64_t mSeverTime = 0;
    double mDifferTime = 0; ///< The clock's `Uptime` when `mSeverTime` came.
    bool mIsServerTimeNews = false;
    int64_t mNextLook = 0; ///< When the offset may change, and the day with it.
    int64_t mDayExprieLong = 0;
    int mDayExpire = 0;
    int mWeekExpire = 0;
    int mMonthExpire = 0;
    float mGameTimeScale = 1;
    float mTimeEventScale = 1;
    TimeEventBus mEvents;
};

} // namespace game
