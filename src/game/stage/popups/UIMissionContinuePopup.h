#pragma once

#include "game/stage/popups/LossPopup.h"

namespace engine {
class Label;
}

namespace game {

class GameState;
class UIMissionGoals;
struct CollectBlockGoal;

/// Offers more moves or seconds for diamonds, the first time also for an advertisement, when the limit is used up.
class UIMissionContinuePopup : public LossPopup {
    COMPONENT(UIMissionContinuePopup, LossPopup);

public:
    using UIBasePopup::OpenPopup;
    /// `continueCount` is how many this try has had already. Neither goals nor state are kept.
    void OpenPopup(int continueCount, const std::vector<CollectBlockGoal*>& goals, const GameState& state);

    void OnActivated() override;
    void OnDeactivated() override;
    void Update() override;

private:
    void SetPriceGroup();
    void ShowContinueGoldAndAdvertising();
    void SetExtraLimit();
    void SetMissionGroup(const std::vector<CollectBlockGoal*>& goals, const GameState& state);

    void OnClickOkeyEvent();
    void OnClickContinueAd();
    void SendContiueMsg(int price);
    void OnGoHome() override;
    void OnStageRestart();
    /// Asks first if that costs a winning streak, or what else an event has gathered.
    void GiveUp(AfterLoss afterLoss);

    Link<SceneObject> mBtnYes;
    Link<SceneObject> mObjAd;
    Link<Label> mPriceLabel;
    Link<SceneObject> mDiscount; ///< While an event makes the first one cheaper.
    Link<Label> mEventPersentLabel;
    Link<Label> mMoveCountLabel;
    std::vector<Link<SceneObject>> mMoveCountArray; ///< The unit's name, by `LimitType`.
    Link<UIMissionGoals> mMission;

    int mContinueCount = 0;
    std::optional<int> mPrice;   ///< As it is shown, even if an event ends meanwhile. None when no more is sold.
    bool mHasToldOfWeek = false; ///< In this try.
};

} // namespace game
