#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class RewardCell;

/// What the clock's batteries can bring.
class UIEventWakeRewardPopup : public UIBasePopup {
    COMPONENT(UIEventWakeRewardPopup, UIBasePopup);

public:
    void OnActivated() override;

private:
    std::vector<Link<RewardCell>> mRewardList;
};

} // namespace game
