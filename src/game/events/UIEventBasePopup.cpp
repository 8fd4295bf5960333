/*
 * Keeps the popup of a timed event in step with the clock and the save. `SetEventData` comes
 * first: it stores the event's id and end, checks that there is enough progress and shows the day.
 * After that `Update` compares the stored times with the clock and shows again only what has gone
 * stale. Progress and the event's state are looked up by id on each call.
 */
#include "game/events/UIEventBasePopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "game/events/EventRewards.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIEventBasePopup) {
    FIELD(mRemainTime);
    FIELD(mCountsDown);
}

void UIEventBasePopup::SetEventData(const EventMasterData& master) {
    mEventId = master.id;
    mEndTime = master.end;
    if (const size_t lists = Progress().data.size(); lists < ListsNeeded()) {
        LogWarning("The popup of {} closes: it needs {} lists of progress, and there are {}. `ProgressAtStart` in "
                   "src/game/save/events/EventRecords.cpp begins them.",
                   master.name, ListsNeeded(), lists);
        return Close();
    }
    ShowToday();
}

void UIEventBasePopup::ShowToday() {
    // Stored first, so that `Update` sees a new day only when the day's end moves again.
    mDayEnd = TimeManager::Instance()->DayExprieLong();
    GetTodaysEventData(mEventId); // Renews what belongs to the day.
    ShowRemainTime();
    // Comes after the renewal, so that derived popups draw the new day's progress.
    Refresh();
}

const EventApiData& UIEventBasePopup::Progress() const {
    // Static, because a reference to it is returned.
    static const EventApiData kNone;
    const EventApiData* progress = CachingManager::Instance()->GetEventData(mEventId);
    return progress ? *progress : kNone;
}

bool UIEventBasePopup::IsOn() const {
    return CachingManager::Instance()->GetEventMasterData(mEventId) != nullptr;
}

bool UIEventBasePopup::SayIfOver(AfterEnd then, TextId words) {
    if (IsOn()) return false;
    // The popup may be gone by the time the player answers, so the dialog holds a `Ref` and tests
    // it.
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, words,
                               [popup = Ref(*this), then](DialogButtonClickType /*answer*/) {
                                   if (popup && then == AfterEnd::Close) popup->Close();
                               });
    return true;
}

void UIEventBasePopup::OnRefused() {
    if (!IsOn()) UIWindowToast::Open(TextId::EventOver);
    Refresh();
}

void UIEventBasePopup::Update() {
    const TimeManager& time = *TimeManager::Instance();
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // True once, when the end has passed since the text was set. With the end at 100, a text from
    // 98 and now 101 it holds; `ShowRemainTime` then stores 101 and it no longer does.
    const bool hasEndedMeanwhile = mShownAt < mEndTime && mEndTime <= now;
    if (hasEndedMeanwhile || (mCountsDown && now != mShownAt)) ShowRemainTime();
    const bool isRevealing = UIUtils::GetClickLock();
    // While clicks are locked the new day waits. `mDayEnd` keeps its old value meanwhile, so a
    // later `Update` catches up.
    if (mDayEnd != time.DayExprieLong() && !isRevealing && !IsClose()) ShowToday();
}

void UIEventBasePopup::ShowRemainTime() {
    mShownAt = TimeManager::ServerTimeWithoutLogin();
    const int64_t left = mEndTime - mShownAt;
    SetText(mRemainTime, left > 0 ? UIUtils::GetRemainTime(left, true) : TextTables::GetText(TextId::Ended));
}

void UIEventBasePopup::Close() {
    // Closing a second time doesn't call on the badges again.
    if (!IsClose()) UIEvent::Invoke<AllEventWidgetBadge>();
    UIWindowCache::Close();
}

} // namespace game
