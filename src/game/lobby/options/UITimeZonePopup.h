#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

/// "UTC +05:30" for so many seconds east of it; "UTC 00:00" for none.
std::string UtcOffsetText(int64_t seconds);

/// Offers to let the player's days begin by the zone that the device is in now.
class UITimeZonePopup : public UIBasePopup {
    COMPONENT(UITimeZonePopup, UIBasePopup);

public:
    /// Too soon after the last change it answers null, and a dialog tells how long to wait.
    static UITimeZonePopup* OpenIfAllowed();

    void SetInfo(const IUIInfoData& data) override;

private:
    void OnChangeTimeZone();
    void OnChanged();

    Link<Label> mCurrentTimezone;
    Link<Label> mCurrentAddTime;
    Link<Label> mChangeTimezone;
    Link<Label> mChangeAddTime;
    Link<Label> mDescription;

    std::string mChangeTimeZone; ///< The device's, as of the opening.
};

} // namespace game
