#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/wake/Wake.h"

namespace engine {
class Animator;
class Button;
} // namespace engine

namespace game {

class MilestoneTrack;

/// The alarm clock. It rings with every prize, and at the end of the gauge it wakes Lumi for good.
class UIEventWakePopup : public UIEventBasePopup {
    COMPONENT(UIEventWakePopup, UIEventBasePopup);

public:
    void OnCreated() override;

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 3; }

private:
    void OnRecieveGaugeReward(int index);
    void OnReceiveItem(int16_t mission);
    /// The bells ring, and then the prize shows.
    Routine StartClockAni(int itemId, int64_t count);

    void OnRewardItemButton();
    void OnSpecialMissionShortcutButton();

    Link<MilestoneTrack> mRewardItem;
    std::vector<Link<ClaimSlot>> mBatteryItem;
    Link<Animator> mClockAni;
    Link<Button> mShorcutButton;
    Link<Label> mShorcutLabel;
};

} // namespace game
