/*
 * Runs one event's button: its icon, the time left, the alarm and the click that opens the popup.
 * `SetEventData` may be called again with another event, since the click and the alarm read the
 * stored name and id only when they need them. `Update` skips the frames in which the server's
 * time hasn't moved.
 */
#include "game/events/UIEventWidget.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "game/events/EventKinds.h"
#include "game/frame/EnumUtil.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/ui/util/TimeTexts.h"

namespace game {

DESCRIBE(UIEventWidget) {
    FIELD(mIcon);
    FIELD(mRemain);
}

void UIEventWidget::OnCreated() {
    UICustomBadgeButton::OnCreated();
    onClick.Add(*this, [this] { OpenEventPopup(ToEnum<LimitedEvent>(mEventName)); });
}

void UIEventWidget::SetEventData(const EventMasterData& master) {
    mEventName = master.name;
    mEventId = master.id;
    mEndTime = master.end;
    const std::string sprite = "e_" + ToLowerAscii(master.name);
    mIcon->SetSprite(sprite);
    Object().SetName(sprite); // For scripts: `tap @e_marble`.
    ShowRemainTime();
    RefreshAlarm();
}

void UIEventWidget::RefreshAlarm() {
    const EventMasterData* master = CachingManager::Instance()->GetEventMasterData(mEventId);
    // An event that the save no longer finds puts the alarm out.
    SetAlarm(master && IsShowEventAlarm(*master));
}

void UIEventWidget::Update() {
    if (TimeManager::ServerTimeWithoutLogin() == mShownAt) return;
    ShowRemainTime();
    RefreshAlarm(); // The next fortune cookie comes by itself.
}

void UIEventWidget::ShowRemainTime() {
    mShownAt = TimeManager::ServerTimeWithoutLogin();
    // Past the end the difference is negative and is held at 0: an end of 100 seen at 103 gives 0,
    // not -3.
    mRemain->SetText(UIUtils::GetRemainTime(std::max<int64_t>(0, mEndTime - mShownAt), false));
}

} // namespace game
