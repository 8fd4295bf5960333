#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/tables/RowRef.h"

namespace game {

class RewardCell;
struct EventRunTable;

/// A signpost on the road.
class UIEvnetRunGoalInfo : public Component {
    COMPONENT(UIEvnetRunGoalInfo, Component);

public:
    void Show(const EventRunTable& goal, bool isTaken);

private:
    Link<Label> mStage;
    std::vector<Link<SceneObject>> mLooks; ///< Ahead, reached, and taken.
};

/// The soapbox cart on its way from goal to goal.
class UIEventRunPopup : public UIEventBasePopup {
    COMPONENT(UIEventRunPopup, UIEventBasePopup);

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 2; }

private:
    void ShowNextRewards();
    void PlaceCart();
    Routine Reveal(RowRef<EventRunTable> goal);

    void OnReceiveItem();

    std::vector<Link<UIEvnetRunGoalInfo>> mGoalInfoList;
    Link<SceneObject> mCart;
    Link<Label> mCurrentStageLabel;
    Link<Label> mRewardStageLabel;
    std::vector<Link<RewardCell>> mRewards;
    std::vector<Link<SceneObject>> mRewardStepGroup;     ///< For a goal that is still ahead, and for none.
    std::vector<Link<SceneObject>> mRewardButtonObjects; ///< The button, and its look while it does nothing.
};

} // namespace game
