#pragma once

#include "game/frame/TimeManager.h"

namespace game {

/// Gives a new day an empty record. Back from a wrong date the former one goes on. False if the present one does.
template <class Record> bool RenewDay(Record& present, Record& former) {
    const TimeManager& time = *TimeManager::Instance();
    const bool goesOn = time.IsToday(former.expire);
    if (time.IsToday(present.expire) || (!goesOn && !time.IsDayExpireOver(present.expire))) return false;
    std::swap(present, former);
    if (!goesOn) present = Record();
    present.expire = time.DayExprieLong();
    return true;
}

/// The same for what is kept by the date of its end: whether the former period takes the latest one's place. Named
/// further east, or by a clock ahead, it may end after the present one, and still goes on until it's over.
inline bool GoesOn(int former, int latest, int present, const auto& isOver) {
    return latest != present && (former == present || (isOver(latest) && !isOver(former)));
}

/// A stored day's end when the player leaves the time zone where the present day ends at `today`: in the new one each
/// date ends `later`. Smaller numbers are counts.
inline int64_t DayEndThere(int64_t dayEnd, int64_t today, int64_t later) {
    constexpr int64_t kDay = 24 * 60 * 60;
    return dayEnd > kDay && dayEnd % kDay == today % kDay ? dayEnd + later : dayEnd;
}

/// Whether it was done on the player's present date, or before a journey west on a later one. That leads back by two
/// days at most: what lies further ahead was done while a clock ran ahead. 0 never was.
inline bool IsDoneForToday(int64_t time) {
    using std::chrono::days;
    const TimeManager& clock = *TimeManager::Instance();
    const days ahead = floor<days>(clock.GetLocalTimeFromUnix(time)) - floor<days>(clock.GetLocalTime());
    return time != 0 && days(0) <= ahead && ahead <= days(2);
}

} // namespace game
