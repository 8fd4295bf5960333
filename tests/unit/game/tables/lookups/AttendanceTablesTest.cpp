/*
 * Loads small attendance, gift and play pass files and checks how the lookups group, sort and
 * count their rows.
 */
#include "game/tables/rows/AttendanceRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using AttendanceTablesTest = TablesTest;

// The days 14 and 7 both fall on weekday 7, where row 5 stays because it comes first; day 8 falls
// on weekday 1. Gifts are sorted by day.
TEST_F(AttendanceTablesTest, DaysFallIntoWeekdaysOfWhichEachKeepsItsFirst) {
    AddTable("attendance.csv", "index,attendanceNum,week,day\n5,1,2,14\n3,1,2,7\n9,1,2,8\n");
    AddTable("return_gift.csv", "index,day\n1,7\n2,1\n3,3\n");
    Load();
    const auto& week = *Tables().GetDicAttendanceWeek(1, 2);
    EXPECT_EQ(week.size(), 2);
    EXPECT_EQ(week.at(7)->index, 5);
    EXPECT_EQ(week.at(1)->index, 9);
    EXPECT_FALSE(Tables().GetDicAttendanceWeek(2, 1));
    EXPECT_EQ(Tables().StartAttendaceIndex(), 3);
    EXPECT_EQ(IndexesOf(Tables().GetReturnGiftTables()), (std::vector{2, 3, 1}));
}

TEST_F(AttendanceTablesTest, MedalsCompleteTheLevelsOfTheirSeason) {
    AddTable("e_playpass.csv", "index,month,medalTotal\n3,1,30\n1,1,10\n2,1,20\n4,2,5\n");
    Load();
    // The value 1L << 32 would become 0 if it were cut to 32 bits, and the level would drop from 3
    // to 0.
    for (const auto [medals, level] : {std::pair{9L, 0}, {10, 1}, {29, 2}, {30, 3}, {1L << 32, 3}}) {
        EXPECT_EQ(Tables().GetPlayPassLevel(1, medals), level) << medals;
    }
    EXPECT_EQ(Tables().GetPlayPassLevel(3, 99), 0);
}

} // namespace
} // namespace game
