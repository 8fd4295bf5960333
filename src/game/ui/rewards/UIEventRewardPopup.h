#pragma once

#include "engine/motion/Timers.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// One prize, shown large. A tap anywhere takes it; most go by themselves after two seconds.
class UIEventRewardPopup : public UIBasePopup {
    COMPONENT(UIEventRewardPopup, UIBasePopup);

public:
    static constexpr float kUsualSeconds = 2;
    static constexpr float kUntilTapped = 0;

    /// Opens it with a prize that the player has already got. `toast` is said once it closes.
    static UIEventRewardPopup* Open(int itemId, int64_t count, float closeDelay = kUsualSeconds,
                                    std::string_view toast = "");
    /// The same for one that is open: what it was about to do for the last prize is forgotten.
    void SetItemInfo(int itemId, int64_t count, float closeDelay, std::string_view toast);

    void Close() override;

private:
    Link<RewardCell> mReward;

    std::optional<WaitingReward> mWaiting;
    std::string mToastPopup;
    Timer mClosing;
};

} // namespace game
