#include "game/tables/rows/AttendanceRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(AttendanceTable) {
    FIELD(index);
    FIELD(next).Means(means::Row("AttendanceTable"));
    FIELD(attendanceNum);
    FIELD(week);
    FIELD(day);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount);
}

DESCRIBE(ReturnGiftTable) {
    FIELD(index);
    FIELD(day).Means("days of absence");
    FIELD(giftId).Means(means::Item());
    FIELD(giftCount);
}

DESCRIBE(PlayPassTable) {
    FIELD(index);
    FIELD(month);
    FIELD(medal);
    FIELD(medalTotal);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount);
    FIELD(rewardId2).Means(means::Item());
    FIELD(rewardCount2);
}

} // namespace game
