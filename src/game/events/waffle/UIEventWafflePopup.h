#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/waffle/Waffle.h"

namespace engine {
class Animator;
}

namespace game {

class MilestoneTrack;
class UIEventWaffle_BlockReward;

/// The waffle iron. A prize is saved before the iron opens.
class UIEventWafflePopup : public UIEventBasePopup {
    COMPONENT(UIEventWafflePopup, UIEventBasePopup);

public:
    void OnCreated() override;

protected:
    void Refresh() override;

private:
    void Draw(RowRef<EventWaffleGachaTable> plate);
    Routine Bake(RowRef<GachaTable> prize);

    Link<Label> mDestoryCount; ///< Waffles that are left.
    std::vector<Link<UIEventWaffle_BlockReward>> mBlockCollectMission;
    Link<MilestoneTrack> mRewards;
    Link<Animator> mIron;
};

} // namespace game
