/*
 * Declares a popup that is opened with a reward item and holds the waiting reward beside its
 * picture and text.
 */
#pragma once

#include "game/protocol/RewardItem.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// What a balloon has brought.
class UIRewardVessels : public UIBasePopup {
    COMPONENT(UIRewardVessels, UIBasePopup);

public:
    using Data = RewardItem;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

private:
    Link<Picture> mIcon;
    Link<Label> mDesc;
    // Empty unless the latest SetInfo found the item in the tables.
    std::optional<WaitingReward> mWaiting;
};

} // namespace game
