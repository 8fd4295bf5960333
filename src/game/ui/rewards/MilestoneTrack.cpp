/*
 * Fills a fixed row of slots from a list of milestones and one running value. The track hands each
 * slot its milestone together with the need of the one before, from which the slot works out its
 * claim state and its bar. Taps travel back from the slot's reward cell to the track's OnClaim
 * with the slot's index.
 */
#include "game/ui/rewards/MilestoneTrack.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Ratio.h"

namespace game {

DESCRIBE(MilestoneSlot) {
    FIELD(mReward);
    FIELD(mWay);
    FIELD(mNeed);
}

void MilestoneSlot::Show(const Milestone& milestone, int64_t before, int64_t value) {
    const ClaimState reached = value >= milestone.need ? ClaimState::Ready : ClaimState::NotYet;
    mReward->Show(milestone.itemId, milestone.count, milestone.isTaken ? ClaimState::Taken : reached);
    // The bar covers just this stretch: with needs of 10 and 20 and a value of 15, the second slot
    // gets 5 of 10.
    mWay->SetValue(Ratio(value - before, milestone.need - before));
    mNeed->SetText(std::to_string(milestone.need));
}

DESCRIBE(MilestoneTrack) {
    FIELD(mSlots);
    FIELD(mProgress);
}

void MilestoneTrack::OnCreated() {
    for (int index = 0; index < std::ssize(mSlots); ++index) {
        mSlots[index]->mReward->OnClaim = [this, index] {
            // OnClaim is looked up at the tap, so it may be set after creation.
            if (OnClaim) OnClaim(index);
        };
    }
}

void MilestoneTrack::Show(std::span<const Milestone> milestones, int64_t value) {
    int64_t before = 0;
    for (size_t index = 0; index < mSlots.size(); ++index) {
        mSlots[index]->Object().SetActive(index < milestones.size());
        if (index >= milestones.size()) continue;
        mSlots[index]->Show(milestones[index], before, value);
        before = milestones[index].need;
    }
    // The total is the last milestone's need, even if that one has no slot.
    mProgress->SetText(fmt::format("{}/{}", value, milestones.empty() ? 0 : milestones.back().need));
}

} // namespace game
