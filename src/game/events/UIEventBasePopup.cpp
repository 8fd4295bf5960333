#include "game/events/UIEventBasePopup.h"

#include "engine/core/Describe.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

DESCRIBE(UIEventBasePopup) {
    FIELD(mRemainTime);
    FIELD(mCountsDown);
}

void UIEventBasePopup::SetEventData(const EventMasterData& master) {
    mEventId = master.id;
    mEndTime = master.end;
    if (EventApiData* progress = CachingManager::Instance()->GetEventData(mEventId))
        CachingManager::Instance()->CheckDailyEventExpire(*progress);
    if (Progress().data.size() < ListsNeeded()) return Close();
    ShowRemainTime();
    Refresh();
}

const EventApiData& UIEventBasePopup::Progress() const {
    static const EventApiData kNone;
    const EventApiData* progress = CachingManager::Instance()->GetEventData(mEventId);
    return progress ? *progress : kNone;
}

bool UIEventBasePopup::IsOn() const {
    return CachingManager::Instance()->GetEventMasterData(mEventId) != nullptr;
}

bool UIEventBasePopup::SayIfOver(AfterEnd then) {
    if (IsOn()) return false;
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::MissionTimeOver,
                               [popup = Ref(*this), then](DialogButtonClickType /*answer*/) {
                                   if (popup && then == AfterEnd::Close) popup->Close();
                               });
    return true;
}

void UIEventBasePopup::Update() {
    if (mCountsDown && TimeManager::Instance()->GetRealServerTimeLongNotCheckLoggedIn() != mShownAt) ShowRemainTime();
}

void UIEventBasePopup::ShowRemainTime() {
    mShownAt = TimeManager::Instance()->GetRealServerTimeLongNotCheckLoggedIn();
    SetText(mRemainTime, UIUtils::GetRemainTime(std::max<int64_t>(0, mEndTime - mShownAt), true));
}

void UIEventBasePopup::Close() {
    if (!IsClose()) UIEvent::Invoke<AllEventWidgetBadge>();
    UIWindowCache::Close();
}

bool UIEventBasePopup::OnKeyEscapeExcute() {
    Close();
    return true;
}

} // namespace game
