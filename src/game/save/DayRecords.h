#pragma once

#include "game/frame/TimeManager.h"

namespace game {

/// Gives a new day an empty record. Back from a wrong date the former one goes on. False if the present one does.
template <class Record> bool RenewDay(Record& present, Record& former) {
    const TimeManager& time = *TimeManager::Instance();
    const bool isOver = time.IsDayExpireOver(present.expire);
    const bool goesOn = time.IsToday(former.expire) && (isOver || former.expire < present.expire);
    if (!goesOn && !isOver) return false;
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

} // namespace game
