/*
 * Keeps two flags, alarm and offline, and routes each change of them through `UpdateBadge`, which
 * sets both badges. While the object is active, a button with an offline badge follows the session
 * by way of `EventLocalMode`. The offline flag also decides whether a click reaches the normal
 * button action.
 */
#include "game/ui/widgets/UICustomBadgeButton.h"

#include "engine/core/Describe.h"
#include "game/frame/LoginState.h"
#include "game/frame/ObjectExtensions.h"
#include "game/frame/UIEvent.h"
#include "game/ui/UIServices.h"

namespace game {

DESCRIBE(UICustomBadgeButton) {
    FIELD(mAlarmBadge).Optional();
    FIELD(mOfflineBadge).Optional();
    type.Field("isAlarm", &Self::mIsAlarm);
    type.Field("isOffline", &Self::mIsOffline);
}

void UICustomBadgeButton::SetAlarm(bool alarm) {
    mIsAlarm = alarm;
    UpdateBadge();
}

void UICustomBadgeButton::SetOffline(bool offline) {
    mIsOffline = offline;
    UpdateBadge();
}

// Offline, the button's own action doesn't run. If the services wait for a session, they are given
// this same click to repeat; otherwise the player sees the network error.
void UICustomBadgeButton::Click() {
    if (!TakesClick()) return;
    if (!mIsOffline) return UICustomButton::Click();
    if (UIServices::Current().WaitsForSession(TapAgain(*this, &Self::Click))) return;
    UIServices::Current().ShowNetworkError();
}

void UICustomBadgeButton::OnActivated() {
    UICustomButton::OnActivated();
    // Without an offline badge the flag isn't tied to the session, and keeps what the template or
    // `SetOffline` gave it.
    if (mOfflineBadge) {
        mIsOffline = !LoginState::Current().hasSession;
        UIEvent::AddEvent<EventLocalMode, &Self::OnLocalMode>(*this);
    }
    UpdateBadge();
}

void UICustomBadgeButton::OnDeactivated() {
    UICustomButton::OnDeactivated();
    UIEvent::RemoveEvent<EventLocalMode, &Self::OnLocalMode>(*this);
}

void UICustomBadgeButton::OnLocalMode() {
    SetOffline(!LoginState::Current().hasSession);
}

void UICustomBadgeButton::UpdateBadge() {
    SetActiveSelf(mOfflineBadge, mIsOffline);
    // Offline hides the alarm but doesn't clear it, so it comes back with the session.
    SetActiveSelf(mAlarmBadge, mIsAlarm && !mIsOffline);
}

} // namespace game
