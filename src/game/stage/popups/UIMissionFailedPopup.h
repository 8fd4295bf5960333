#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// A kind word after a loss that no continue can mend, and a retry. Game time stands still while it is shown.
class UIMissionFailedPopup : public UIBasePopup {
    COMPONENT(UIMissionFailedPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `killBossId` is the block that has ended the stage, or 0.
    void OpenPopup(int killBossId);
};

} // namespace game
