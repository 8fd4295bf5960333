#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/ui/rewards/RewardCell.h"

#include <span>

namespace engine {
class ProgressBar;
}

namespace game {

/// A reward for having come so far.
struct Milestone {
    int64_t need = 0;
    int itemId = 0;
    int64_t count = 0;
    bool isTaken = false;
};

/// One milestone, and the way to it from the one before.
class MilestoneSlot : public Component {
    COMPONENT(MilestoneSlot, Component);

private:
    friend class MilestoneTrack;

    void Show(const Milestone& milestone, int64_t before, int64_t value);

    Link<ClaimSlot> mReward;
    Link<ProgressBar> mWay;
    Link<Label> mNeed;
};

/// A line of rewards, each of which waits for its number of spins, laps or draws: "common/milestones".
class MilestoneTrack : public Component {
    COMPONENT(MilestoneTrack, Component);

public:
    /// They rise. What goes beyond the last slot isn't shown.
    void Show(std::span<const Milestone> milestones, int64_t value);

    /// Called with the index of a milestone that is tapped while it can be taken.
    std::function<void(int)> OnClaim;

protected:
    void OnCreated() override;

private:
    std::vector<Link<MilestoneSlot>> mSlots;
    Link<Label> mProgress; ///< "11/20"
};

} // namespace game
