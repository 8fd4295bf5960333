#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class ClaimSlot;
struct EventApiData;

/// What is in the toy capsules, and which of it the player has got today.
class UIEventCapsuleRewardPopup : public UIBasePopup {
    COMPONENT(UIEventCapsuleRewardPopup, UIBasePopup);

public:
    void SetItemInfo(const EventApiData& progress);

private:
    std::vector<Link<ClaimSlot>> mPrizes;
};

} // namespace game
