#pragma once

#include "game/ui/widgets/UICustomButton.h"

namespace game {

/// Shows that something new is behind it. One with an offline badge needs the server: it is offline while
/// the game has no session. Its click then only says so.
class UICustomBadgeButton : public UICustomButton {
    COMPONENT(UICustomBadgeButton, UICustomButton); // Fields: mAlarmBadge, mOfflineBadge, isAlarm, isOffline.

public:
    void SetAlarm(bool alarm);
    void SetOffline(bool offline);
    void Click() override;

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnLocalMode();
    void UpdateBadge();

    Link<SceneObject> mAlarmBadge;
    Link<SceneObject> mOfflineBadge;
    bool mIsAlarm = false;
    bool mIsOffline = false;
};

} // namespace game
