/*
 * Shows the calendar of gifts and takes today's when it opens. `SetInfo` sends the command first,
 * then picks the week and fills the cells from the save, so they already count the new gift; only
 * then does the routine stamp the tick and open the reward popup. Choosing a tab runs the same
 * filling for another week.
 */
#include "game/events/attendance/UIWindowAttendance.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/assets/SoundManager.h"
#include "game/events/attendance/Attendance.h"
#include "game/events/attendance/UIAttendanceReward.h"
#include "game/frame/Timestamps.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kStampSound = 200;

/// The last gift that was taken; null before the first.
RowRef<AttendanceTable> LastGift() {
    return TableStore::GetNullableData<AttendanceTable>(CachingManager::Instance()->GetLoginRewardIndex());
}

/// How far the calendar has come: its week and its day of the week, both counted from 0.
std::pair<int, int> Place(const RowRef<AttendanceTable>& gift) {
    // A gift on the third day of week 2 gives (1, 2). Before the first gift the day is -1, so that
    // every day of the first week still lies ahead.
    return gift ? std::pair(gift->week - 1, GetDayOfWeek(gift->day) - 1) : std::pair(0, -1);
}

} // namespace

DESCRIBE(UIWindowAttendance) {
    FIELD(mWeekTab);
    FIELD(mWeekLabels);
    FIELD(mArrayReward);
    OPERATION(OnSelectWeekTab);
}

void UIWindowAttendance::OnCreated() {
    UIBasePopup::OnCreated();
    // Two labels share a tab: places 0 and 1 say week 1, places 2 and 3 week 2.
    for (size_t place = 0; place < mWeekLabels.size(); ++place)
        mWeekLabels[place]->SetText(FilledText(TextId::WeekNumber, place / 2 + 1));
}

void UIWindowAttendance::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    // Each opening clears the wish, so `CloseAfterGift` has to be called after `SetInfo`.
    mClosesAfterGift = false;
    CachingManager& save = *CachingManager::Instance();
    const bool tookGift =
        save.IsLoginRewardWaiting() && Send(AttendRewardMsg{static_cast<int16_t>(save.GetLoginRewardIndex())});
    const int todaysWeek = Place(LastGift()).first;
    // A new gift turns to its own week, where its cell is to be stamped. Otherwise the tab last
    // looked at stays.
    const int week = tookGift || mWeekTabIndex < 0 ? todaysWeek : mWeekTabIndex;
    mWeekTab->Select(week);
    OnSelectWeekTab(week);
    if (tookGift) StartRoutine(ShowRewardDirecting(LastGift()));
}

void UIWindowAttendance::OnSelectWeekTab(int week) {
    mWeekTabIndex = week;
    const RowRef<AttendanceTable> last = LastGift();
    // Tabs count weeks from 0 and the table from 1. Before the first gift calendar 1 is shown.
    const auto* gifts = GameTableManager::Instance()->GetDicAttendanceWeek(last ? last->attendanceNum : 1, week + 1);
    if (!gifts) return;
    const std::pair today = Place(last);
    for (const auto& [dayOfWeek, gift] : *gifts) {
        using enum UIAttendanceReward::Day;
        const std::pair day(week, dayOfWeek - 1);
        UIAttendanceReward& slot = *mArrayReward[static_cast<size_t>(day.second)];
        slot.Show(gift->rewardId, gift->rewardCount);
        // Pairs compare by week, then by day. If today is (1, 2), then (0, 6) is past and (1, 3)
        // still to come.
        slot.ShowDay(dayOfWeek, day < today ? Past : day == today ? Today : Coming);
        // The last gift is taken already, so its own day has the tick too.
        slot.SetCheck(day <= today);
    }
}

// The row is passed by value, because the routine goes on after `SetInfo` has returned.
Routine UIWindowAttendance::ShowRewardDirecting(RowRef<AttendanceTable> gift) {
    constexpr float kSeconds = 1;
    // Lives as long as the routine, so touches stay locked through the wait and until the reward
    // popup is open.
    const TouchLock lock;
    mArrayReward[static_cast<size_t>(Place(gift).second)]->ShowRewardDirecting();
    SoundManager::PlaySound(kStampSound);
    co_await Seconds(kSeconds, Time::Real);
    // The flag is read only when the reward popup calls back, so it may still be set after the
    // routine has started. The window may be gone by then, hence the `Ref`.
    const auto onTaken = [self = Ref(*this)] {
        if (self && self->mClosesAfterGift) self->Close();
    };
    UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>(
        {.mRewards = {{.itemId = gift->rewardId, .quantity = gift->rewardCount}}, .mCloseCallback = onTaken});
}

void UIWindowAttendance::Close() {
    // The badge is told only if the window was still open.
    if (!IsClose()) UIEvent::Invoke<EventAttendBadge>();
    UIBasePopup::Close();
}

} // namespace game
