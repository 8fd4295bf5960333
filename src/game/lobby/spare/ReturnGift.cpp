/*
 * Picks the last gift whose day the absence has reached.
 */
#include "game/lobby/spare/ReturnGift.h"

#include "game/tables/GameTableManager.h"
#include "game/tables/rows/AttendanceRows.h"

namespace game {

RowRef<ReturnGiftTable> GetReturnGift(int daysAway) {
    RowRef<ReturnGiftTable> reached;
    for (const RowRef<ReturnGiftTable>& gift : GameTableManager::Instance()->GetReturnGiftTables()) {
        // Stopping here needs rows in ascending order of days. With gifts for 7, 14 and 30 days,
        // 20 days away give the one for 14.
        if (gift->day > daysAway) break;
        reached = gift;
    }
    return reached;
}

} // namespace game
