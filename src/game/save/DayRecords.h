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

} // namespace game
