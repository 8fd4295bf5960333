/*
 * Stops game time when the popup is activated and resets the time scale when it is deactivated,
 * both before the base class runs.
 */
#include "game/stage/popups/TimeStoppingPopup.h"

#include "engine/core/Describe.h"
#include "game/frame/TimeManager.h"

namespace game {

DESCRIBE(TimeStoppingPopup) {}

void TimeStoppingPopup::OnActivated() {
    TimeManager::Instance()->StopTime();
    UIBasePopup::OnActivated();
}

void TimeStoppingPopup::OnDeactivated() {
    if (TimeManager::IsInstance()) TimeManager::Instance()->ResetTimeScale();
    UIBasePopup::OnDeactivated();
}

} // namespace game
