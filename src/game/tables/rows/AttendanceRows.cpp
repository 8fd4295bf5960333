/*
 * Describes the fields of the attendance, return gift and pass rows: what a value means, its lower
 * limit, and which table or other field it refers to. The strings given to Row and AmountOf are
 * names of tables and fields, so renaming one means changing them too.
 */
#include "game/tables/rows/AttendanceRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(AttendanceTable) {
    FIELD(index);
    FIELD(next).Means(means::Saying("the gift of the next visit", means::Row("AttendanceTable")));
    FIELD(attendanceNum).Means("number of its calendar");
    FIELD(week).Means("from 1");
    FIELD(day).Means("of the calendar, from 1: the second week begins with 8");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(ReturnGiftTable) {
    FIELD(index);
    // With rows for 7 and 30 days, an absence of 10 days brings the gift of 7.
    FIELD(day).Means(means::AtLeast(1, "days of absence that bring it, unless they bring a later one"));
    FIELD(giftId).Means(means::Item());
    FIELD(giftCount).Means(means::AmountOf("giftId"));
}

DESCRIBE(PlayPassTable) {
    FIELD(index);
    FIELD(month).Means("1 to 12, each with a pass of its own");
    FIELD(medal).Means(means::AtLeast(1, "medals for this level alone"));
    // A running sum of medal: levels that take 10, 20 and 30 have totals of 10, 30 and 60.
    FIELD(medalTotal).Means("medals from the month's start to the end of this level");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
    FIELD(rewardId2).Means(means::Saying("only with the golden pass", means::Item()));
    FIELD(rewardCount2).Means(means::AmountOf("rewardId2"));
}

} // namespace game
