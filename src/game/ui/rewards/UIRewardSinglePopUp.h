/*
 * Declares the popup for a single large reward, which is filled by SetInfo and settles its waiting
 * goods in Close.
 */
#pragma once

#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/rewards/UIRewardPopUpData.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Grid;
class Label;
class Picture;
} // namespace engine

namespace game {

/// Shows the first reward of its record, large.
class UIRewardSinglePopUp : public UIBasePopup {
    COMPONENT(UIRewardSinglePopUp, UIBasePopup);

public:
    using Data = UIRewardPopUpData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

private:
    void ShowReward(const RewardItem& item);

    Link<Picture> mItemIcon;
    // Takes the place of mItemIcon when the reward is a costume.
    Link<Picture> mPimIcon;
    Link<Label> mDesc;
    // Shown when the reward's replaced field is 1.
    Link<SceneObject> mReplaceText;
    Link<Grid> mDescTable;
    Link<Label> mLabelMsg;
    Link<Label> mLabelMailBox;

    // Renewed by each SetInfo; destroying it releases what hasn't flown.
    std::optional<WaitingReward> mWaiting;
};

} // namespace game
