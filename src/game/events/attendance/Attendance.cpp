/*
 * Hands out the daily gift. The handler follows `next` from the row of the last gift and refuses
 * if no gift is waiting; all its checks come before the first change to the save, so a refusal
 * leaves nothing half done.
 */
#include "game/events/attendance/Attendance.h"

#include "game/analytics/AttributionManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/AttendanceRows.h"

namespace game {
namespace {

/// Tells how many of a new player's first days have brought them back.
void SendFirstDays(const AttendanceTable& gift) {
    constexpr int kLastOfFirstCalendar = 19999;
    constexpr int kDaysTold = 15;
    // The last two digits are the day: 10107 gives 7 and is told, while 10116 is past the
    // fifteenth day and 20107 past the first calendar.
    const int day = gift.index % 100;
    if (gift.index <= kLastOfFirstCalendar && day <= kDaysTold) AttributionManager::SendEvent("Attend_D", day);
}

} // namespace

bool OnAttendRewardMessage(const AttendRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    const auto last = TableStore::GetNullableData<AttendanceTable>(message.index);
    // An index without a row counts as no gift yet.
    const int next = last ? last->next : GameTableManager::Instance()->StartAttendaceIndex();
    const auto gift = TableStore::GetNullableData<AttendanceTable>(next);
    if (!gift || !save.IsLoginRewardWaiting()) return false;

    save.SetLoginReward(gift->index);
    save.AddItem(gift->rewardId, gift->rewardCount);
    save.AddCommonItemLogCache(LogSubType::ATTEND_REWARD, gift->rewardId, gift->rewardCount, gift->day);
    SendFirstDays(*gift);
    return true;
}

} // namespace game
