/*
 * Looks up the event of its kind on every update and shows an object while there is one. Refresh
 * is called only when the event's id changes, and a derived class extends it to fill in more.
 */
#include "game/events/spare/UIEventSchedule.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/protocol/LimitedEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIEventSchedule) {
    FIELD(mType);
    FIELD(mObject);
}

void UIEventSchedule::OnCreated() {
    Component::OnCreated();
    // Starts hidden, in step with `mShownEvent` at 0; Update sees no change while no event runs
    // and wouldn't hide the object itself.
    Refresh(nullptr);
}

void UIEventSchedule::Update() {
    const EventMasterData* event = CachingManager::Instance()->GetEventMasterData(mType);
    if ((event ? event->id : 0) == mShownEvent) return;
    mShownEvent = event ? event->id : 0;
    Refresh(event);
}

void UIEventSchedule::Refresh(const EventMasterData* event) {
    mObject->SetActive(event != nullptr);
}

DESCRIBE(UIEventScheduleGold) {
    FIELD(mEventParm);
}

void UIEventScheduleGold::Refresh(const EventMasterData* event) {
    UIEventSchedule::Refresh(event);
    mEventParm->SetText(event ? UIUtils::GetCountForX(event->param1) : "");
}

} // namespace game
