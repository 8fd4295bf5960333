/*
 * Fills the lobby's column with the pass button and one widget for each event that the game knows.
 * `ShowEventData` does the whole rebuild and notes when the next change is due; `Update` waits for
 * that moment and runs it again. The badge messages don't rebuild anything, they only renew
 * alarms.
 */
#include "game/events/UILobbyEventGroup.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "game/events/EventKinds.h"
#include "game/events/battlepass/BattlePass.h"
#include "game/frame/EnumUtil.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"

namespace game {

DESCRIBE(UILobbyEventGroup) {
    FIELD(mBattlePassBtn);
    FIELD(mEvnetWidget);
    FIELD(mOtherColumn);
    OPERATION(OnBattlePassClick);
}

void UILobbyEventGroup::OnCreated() {
    UIEvent::AddEvent<AllEventWidgetBadge, &Self::OnAllBadge>(*this);
    UIEvent::AddEvent<EventBattlePassBadge, &Self::OnBattlePassBadge>(*this);
    UIEvent::AddEvent<EventLocalMode, &Self::OnLocalMode>(*this);
}

void UILobbyEventGroup::Update() {
    // `mNextChange` starts at the largest value, so nothing is built from here until
    // `ShowEventData` has run once or a login has set it to 0.
    if (TimeManager::ServerTimeWithoutLogin() >= mNextChange) ShowEventData();
}

void UILobbyEventGroup::ShowEventData() {
    // Without the server's clock nobody knows the pass's month.
    mBattlePassBtn->Object().SetActive(UIUtils::IsNoticeLobbyOpen() && TimeManager::Instance()->IsResponseServerTime());

    constexpr int kEventColumn = 1;
    CachingManager& save = *CachingManager::Instance();
    save.CheckEventData(); // One may have begun since the game's start.
    // Replaces the 0 that `OnLocalMode` may have set; otherwise `Update` would rebuild the column
    // on each frame.
    mNextChange = save.NextEventChange();
    std::vector<EventMasterData> events;
    // While the notice lobby isn't open the list stays empty, and the loop at the end hides all
    // widgets.
    if (UIUtils::IsNoticeLobbyOpen()) events = save.GetSortEventMasterData(kEventColumn);
    // A newer server may announce what this version doesn't know.
    std::erase_if(events, [](const auto& event) { return !FindEventKind(ToEnum<LimitedEvent>(event.name)); });
    // Widgets are added but not removed. If two exist and five events run, three are cloned: the
    // third joins the model's column, the fourth and fifth go to the other one.
    while (mEventWidgetList.size() < events.size()) {
        constexpr size_t kFitAboveTheChest = 3;
        SceneObject* column =
            mEventWidgetList.size() < kFitAboveTheChest ? mEvnetWidget->Object().Parent() : mOtherColumn.Get();
        mEventWidgetList.emplace_back(Clone(mEvnetWidget->Object(), column).Get<UIEventWidget>());
    }
    // Widgets left over from a longer list are hidden and keep their old event. With five widgets
    // and two events, places 0 and 1 are filled and 2 to 4 hidden.
    for (size_t place = 0; place < mEventWidgetList.size(); ++place) {
        mEventWidgetList[place]->Object().SetActive(place < events.size());
        if (place < events.size()) mEventWidgetList[place]->SetEventData(events[place]);
    }
}

/// A login tells what is on.
void UILobbyEventGroup::OnLocalMode() {
    // Makes the next `Update` rebuild the column.
    mNextChange = 0;
}

void UILobbyEventGroup::OnAllBadge() {
    for (const Ref<UIEventWidget>& widget : mEventWidgetList) {
        if (widget->IsRunning()) widget->RefreshAlarm();
    }
    OnBattlePassBadge();
}

void UILobbyEventGroup::OnBattlePassBadge() {
    mBattlePassBtn->SetAlarm(PlayPassBadgeCheck());
}

void UILobbyEventGroup::OnBattlePassClick() {
    UIServices::Current().OpenShortcut(Shortcuts::BATTLEPASS);
}

} // namespace game
