#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

struct CollectBlockGoal;

/// Announces the goals when play begins, and closes by itself.
class UIMissionAlarmPopup : public UIBasePopup {
    COMPONENT(UIMissionAlarmPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `difficulty` is that of the stage's map. The goals are not kept.
    void OpenPopup(int16_t difficulty, const std::vector<CollectBlockGoal*>& goals, Callback onClose);
};

} // namespace game
