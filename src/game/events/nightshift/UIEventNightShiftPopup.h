#pragma once

#include "game/events/UIEventBasePopup.h"

namespace engine {
class Animator;
}

namespace game {

class MilestoneTrack;
class UIEventNightShift_BlockReward;
class UIEventRewardPopup;

/// The lantern watch. The light of all three lanterns wakes Bram.
class UIEventNightShiftPopup : public UIEventBasePopup {
    COMPONENT(UIEventNightShiftPopup, UIEventBasePopup);

public:
    void OnCreated() override;

protected:
    void Refresh() override;

private:
    void ShowBram();
    void OnClickQuestReward(int lantern);

    std::vector<Link<UIEventNightShift_BlockReward>> mBlockCollectMission;
    Link<MilestoneTrack> mRewardArray;
    Link<Animator> mBram;

    Ref<UIEventRewardPopup> mGift; ///< Of the lantern that was taken last.
};

} // namespace game
