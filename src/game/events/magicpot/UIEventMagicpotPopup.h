/*
 * Declares the popup that sells the pot's prizes and hands out the potions of its missions. The
 * click handlers and the two missions lead into a few shared steps: Ask and Brew for prizes,
 * TakeReagent for potions. Refresh brings the labels back in line with the saved progress.
 */
#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/magicpot/Magicpot.h"

namespace engine {
class ProgressBar;
}

namespace game {

class ClaimSlot;
class RewardCell;

/// The bubbling pot. A potion plops in, the pot boils, and the prize rises in a bubble.
class UIEventMagicpotPopup : public UIEventBasePopup {
    COMPONENT(UIEventMagicpotPopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;

protected:
    void Refresh() override;

private:
    void ShowBlockMission();
    void ShowAdMission();
    void TakeReagent(PotMission mission);
    void Ask(int pot);
    // Both arguments are taken by value, since the routine outlives the call that starts it and a
    // reference could dangle after the first wait.
    Routine Brew(int pot, RowRef<GachaTable> prize);

    void OnClickGoldGacha() { Ask(kPotOfGold); }
    void OnClickBoosterGacha() { Ask(kPotOfHelpers); }
    void OnClickGetByAd();
    void OnClickDetail();

    // The links below are listed under the same spelling in the DESCRIBE block of the source file,
    // so a rename has to change both.
    Link<Label> mReagentCountLabel;
    Link<Label> mGoldGachaPriceLabel;
    Link<Label> mBoosterGachaPriceLabel;
    Link<SceneObject> mGoldGachaBadege;
    Link<SceneObject> mBoosterGachaBadge;

    Link<Label> mBreakBlockCurStepLabels;
    Link<Label> mBreaklBlockRatioLabels;
    Link<ProgressBar> mBreakBlockRatioSliders;
    Link<ClaimSlot> mToggleBlockButton;

    Link<Label> mAdRemainCountLabels;
    Link<Label> mAdRatioLabels;
    Link<ProgressBar> mAdRatioSliders;
    Link<Label> mAdReagentCountLabels;
    std::vector<Link<SceneObject>> mToggleAdButton; ///< To watch one; and all are watched.

    Link<SceneObject> mPot;
    Link<SceneObject> mFlask;
    Link<SceneObject> mBubble;
    Link<RewardCell> mPrize; ///< In the bubble.
};

} // namespace game
