#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// Game time stands still for as long as it is shown, so its own waits are real time.
class TimeStoppingPopup : public UIBasePopup {
    COMPONENT(TimeStoppingPopup, UIBasePopup);

public:
    void OnActivated() override;
    void OnDeactivated() override;
};

} // namespace game
