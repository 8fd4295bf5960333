/*
 * Arranges the attendance, pass and gift rows for quick lookup and answers from these lists. The
 * three protected methods build them from the stored rows, so they must run once the tables are
 * loaded and again after a reload.
 */
#include "game/tables/lookups/AttendanceTables.h"

#include "game/frame/Timestamps.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/AttendanceRows.h"

namespace game {

void AttendanceTables::SetReturnGiftTable() {
    mReturnGiftWrappingTable = SortedBy(&ReturnGiftTable::day);
}

void AttendanceTables::SetAttendanceTable() {
    mAttendanceTable.clear();
    mStartAttendaceIndex = 0;
    for (const RowRef<AttendanceTable>& day : TableStore::Rows<AttendanceTable>()) {
        // 0 means that no row has been seen yet, so the first one sets the value.
        if (mStartAttendaceIndex == 0 || day->index < mStartAttendaceIndex) mStartAttendaceIndex = day->index;
        // If two rows share a calendar, week and weekday, the first stays.
        mAttendanceTable[{day->attendanceNum, day->week}].emplace(GetDayOfWeek(day->day), day);
    }
}

void AttendanceTables::PlayPassTableWrapping() {
    mSeasonPlayPass = GroupedBy(&PlayPassTable::month, SortedBy(&PlayPassTable::index));
}

const AttendanceTables::AttendanceWeek* AttendanceTables::GetDicAttendanceWeek(int attendance, int week) const {
    return FindIn(mAttendanceTable, std::pair(attendance, week));
}

const RowList<PlayPassTable>* AttendanceTables::GetSeasonPlayPassTables(int season) const {
    return FindIn(mSeasonPlayPass, season);
}

int AttendanceTables::GetPlayPassLevel(int season, int64_t medalCount) const {
    const RowList<PlayPassTable>* levels = GetSeasonPlayPassTables(season);
    if (!levels) return 0;
    // The position of the first level still out of reach is the number of completed ones. With
    // totals of 10, 30 and 60, 30 medals give 2; with 60 the search runs to the end and gives 3.
    const auto open = std::ranges::find_if(*levels, [=](const auto& level) { return level->medalTotal > medalCount; });
    return static_cast<int>(open - levels->begin());
}

} // namespace game
