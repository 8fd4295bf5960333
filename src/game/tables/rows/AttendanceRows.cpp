#include "game/tables/rows/AttendanceRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(AttendanceTable) {
    FIELD(index);
    FIELD(next).Means(means::Row("AttendanceTable"));
    FIELD(attendanceNum).Means("number of its calendar");
    FIELD(week).Means("from 1");
    FIELD(day).Means("of the calendar, from 1: the second week begins with 8");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(ReturnGiftTable) {
    FIELD(index);
    FIELD(day).Means("days of absence from which on it is given; only the largest that fits counts");
    FIELD(giftId).Means(means::Item());
    FIELD(giftCount).Means(means::AtLeast(0));
}

DESCRIBE(PlayPassTable) {
    FIELD(index);
    FIELD(month).Means("1 to 12, each with a pass of its own");
    FIELD(medal).Means(means::AtLeast(1, "medals for this level alone"));
    FIELD(medalTotal).Means("medals from the month's start to the end of this level");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
    FIELD(rewardId2).Means(means::Item());
    FIELD(rewardCount2).Means(means::AtLeast(0));
}

} // namespace game
