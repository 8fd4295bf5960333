#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/capsule/Capsule.h"

namespace engine {
class Animator;
class Picture;
class ProgressBar;
} // namespace engine

namespace game {

class RewardCell;

/// A toy capsule, whose two halves come apart.
class CapsuleToy : public Component {
    COMPONENT(CapsuleToy, Component);

public:
    void SetColour(std::string_view colour);
    std::string_view Colour() const { return mColour; }

protected:
    void OnCreated() override { SetColour(mColour); }

private:
    Link<Picture> mLid;
    Link<Picture> mCup;
    std::string mColour = "yellow"; ///< As in the sprites' names.
};

/// The machine with today's capsules. What a turn brings is saved before the capsule drops.
class UIEventCapsulePopup : public UIEventBasePopup {
    COMPONENT(UIEventCapsulePopup, UIEventBasePopup);

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 2; }

private:
    void ShowToys();
    void ShowQuests();
    void ShowAds();
    /// An advertisement pays even if the popup has gone meanwhile.
    static void Turn(CapsuleTurn turn, int64_t eventId, const Ref<UIEventCapsulePopup>& popup);
    Routine Drop(RowRef<EventCapsuleTable> capsule);

    void OnGachaButton();
    void OnAdView();
    void OnOpenRewardInfoPopup();

    Link<Animator> mCapsuleAni;
    std::vector<Link<CapsuleToy>> mCapsuleObj; ///< By row of the table.
    Link<CapsuleToy> mDropped;
    Link<RewardCell> mPrize;
    std::vector<Link<SceneObject>> mSkillGroup; ///< The button, and its look while it does nothing.
    std::vector<Link<SceneObject>> mAdGroup;
    Link<ProgressBar> mSkillGauge;
    Link<Label> mSkillGaugeLabel;
    Link<Label> mStepLabel;
    Link<Label> mAdLabel;
    Link<SceneObject> mSoldOut;
};

} // namespace game
