#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

struct AttendanceTable;
struct PlayPassTable;
struct ReturnGiftTable;

class AttendanceTables {
public:
    /// By day of the week, from 1 to 7.
    using AttendanceWeek = std::map<int, RowRef<AttendanceTable>>;

    const AttendanceWeek* GetDicAttendanceWeek(int attendance, int week) const;
    /// The smallest index of all attendance rows; 0 without any.
    int StartAttendaceIndex() const { return mStartAttendaceIndex; }
    /// The gifts for coming back, sorted by days of absence.
    const RowList<ReturnGiftTable>& GetReturnGiftTables() const { return mReturnGiftWrappingTable; }

    /// The levels of a month's pass, in their order.
    const RowList<PlayPassTable>* GetSeasonPlayPassTables(int season) const;
    /// How many of them so many medals complete.
    int GetPlayPassLevel(int season, int64_t medalCount) const;

protected:
    void SetReturnGiftTable();
    void SetAttendanceTable();
    void PlayPassTableWrapping();

private:
    std::map<std::pair<int, int>, AttendanceWeek> mAttendanceTable; ///< By calendar and week.
    int mStartAttendaceIndex = 0;
    RowList<ReturnGiftTable> mReturnGiftWrappingTable;
    std::map<int, RowList<PlayPassTable>> mSeasonPlayPass;
};

} // namespace game
