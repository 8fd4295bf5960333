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
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(ReturnGiftTable) {
    FIELD(index);
    FIELD(day).Means("days of absence");
    FIELD(giftId).Means(means::Item());
    FIELD(giftCount).Means(means::AtLeast(0));
}

DESCRIBE(PlayPassTable) {
    FIELD(index);
    FIELD(month);
    FIELD(medal).Means(means::AtLeast(1));
    FIELD(medalTotal);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
    FIELD(rewardId2).Means(means::Item());
    FIELD(rewardCount2).Means(means::AtLeast(0));
}

} // namespace game
