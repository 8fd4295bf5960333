/*
 * Holds the plain rows for attendance calendars, return gifts and passes. Each struct has a
 * DESCRIBE block in AttendanceRows.cpp that names the same fields, so a field added here needs a
 * line there.
 */
#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// One day of an attendance calendar.
struct AttendanceTable {
    int index = 0;
    int next = 0;
    int16_t attendanceNum = 0;
    int16_t week = 0;
    int16_t day = 0;
    int rewardId = 0;
    int rewardCount = 0;

    DESCRIBED(AttendanceTable);
};

struct ReturnGiftTable {
    int index = 0;
    int16_t day = 0;
    int giftId = 0;
    int giftCount = 0;

    DESCRIBED(ReturnGiftTable);
};

/// One level of a season's pass.
struct PlayPassTable {
    int16_t index = 0;
    int16_t month = 0;
    int medal = 0;
    int medalTotal = 0;
    int rewardId = 0;
    // Wider than the counts in the other rows here, which are int.
    int64_t rewardCount = 0;
    int rewardId2 = 0;
    int64_t rewardCount2 = 0;

    DESCRIBED(PlayPassTable);
};

} // namespace game
