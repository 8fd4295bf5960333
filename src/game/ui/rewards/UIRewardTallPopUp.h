/*
 * Declares the popup that lists rewards, along with the copies and waiting entries behind its
 * rows.
 */
#pragma once

#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/rewards/UIRewardPopUpData.h"
#include "game/ui/windows/UIBasePopup.h"

#include <deque>

namespace engine {
class Widget;
}

namespace game {

class UIListView;

/// Shows several rewards in a list.
class UIRewardTallPopUp : public UIBasePopup {
    COMPONENT(UIRewardTallPopUp, UIBasePopup);

public:
    using Data = UIRewardPopUpData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;

private:
    void FitFrameToRows();
    // Fills the row for one index when the list asks for it.
    void OnScrollUpdateItem(int index, SceneObject& row) const;

    Link<Widget> mFrame;
    Link<UIListView> mRewardScroll;
    Link<SceneObject> mRewardAllText;
    Link<SceneObject> mSendMaillExplainObject;
    std::vector<RewardItem> mRewardDataList;
    // WaitingReward can't be copied or moved, which a vector would need in order to grow; a deque
    // leaves its elements in place.
    std::deque<WaitingReward> mWaiting; ///< One for each of these.
};

} // namespace game
