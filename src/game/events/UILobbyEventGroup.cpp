#include "game/events/UILobbyEventGroup.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"

namespace game {

DESCRIBE(UILobbyEventGroup) {
    FIELD(mEvnetWidget);
}

void UILobbyEventGroup::OnCreated() {
    UIEvent::AddEvent<AllEventWidgetBadge, &Self::OnAllBadge>(*this);
}

void UILobbyEventGroup::ShowEventData() {
    constexpr int kEventColumn = 1;
    std::vector<EventMasterData> events;
    if (UIUtils::IsNoticeLobbyOpen()) events = CachingManager::Instance()->GetSortEventMasterData(kEventColumn);
    while (mEventWidgetList.size() < events.size())
        mEventWidgetList.emplace_back(
            Clone(mEvnetWidget->Object(), mEvnetWidget->Object().Parent()).Get<UIEventWidget>());
    for (size_t place = 0; place < mEventWidgetList.size(); ++place) {
        mEventWidgetList[place]->Object().SetActive(place < events.size());
        if (place < events.size()) mEventWidgetList[place]->SetEventData(events[place]);
    }
}

void UILobbyEventGroup::OnAllBadge() {
    for (const Ref<UIEventWidget>& widget : mEventWidgetList) {
        if (widget->IsRunning()) widget->RefreshAlarm();
    }
}

} // namespace game
