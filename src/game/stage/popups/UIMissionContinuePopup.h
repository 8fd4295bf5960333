#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class GameState;
struct CollectBlockGoal;

/// Offers more moves or seconds for diamonds when the limit is used up. Game time stands still while it is shown.
class UIMissionContinuePopup : public UIBasePopup {
    COMPONENT(UIMissionContinuePopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `continueCount` is how many this try has had already. Neither goals nor state are kept.
    void OpenPopup(int continueCount, const std::vector<CollectBlockGoal*>& goals, const GameState& state);
};

} // namespace game
