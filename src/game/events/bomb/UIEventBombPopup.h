#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/tables/RowRef.h"

namespace engine {
class Animator;
class ProgressBar;
} // namespace engine

namespace game {

class RewardCell;
struct RandomShopTable;

/// The cannon, and what may fly out of it.
class UIEventBombPopup : public UIEventBasePopup {
    COMPONENT(UIEventBombPopup, UIEventBasePopup);

protected:
    void Refresh() override;

private:
    Routine Shoot(RowRef<RandomShopTable> prize);

    void OnReceiveItem();

    Link<Animator> mShow;
    Link<SceneObject> mNextShot; ///< How many bombs it needs, until the last is fired.
    Link<Label> mOpenSliderValue;
    Link<ProgressBar> mOpenSlider;
    std::vector<Link<RewardCell>> mPrizes;
    std::vector<Link<SceneObject>> mRewardButtonObjects; ///< The button, its look while it does nothing, and the end.
};

} // namespace game
