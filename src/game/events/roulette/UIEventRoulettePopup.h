#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/roulette/Roulette.h"

namespace engine {
class Button;
}

namespace game {

class MilestoneTrack;
class RewardCell;

/// The lucky wheel. The prize is drawn and saved before the wheel turns.
class UIEventRoulettePopup : public UIEventBasePopup {
    COMPONENT(UIEventRoulettePopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 3; }
    void Update() override;

private:
    void ShowButtons();
    Routine Spin(RowRef<GachaTable> prize);

    void OnButtonReceive();
    void OnButtonTicketPopup();

    Link<SceneObject> mWheel;
    Link<SceneObject> mPointer;
    std::vector<Link<RewardCell>> mBoardItem; ///< Clockwise from the pointer.
    Link<MilestoneTrack> mGauge;
    Link<Button> mSpinButtonOn;
    Link<SceneObject> mSpinButtonOff;   ///< All tickets of today are used up.
    Link<SceneObject> mSpinButtonEmpty; ///< None is left, but there are more to earn.
    Link<SceneObject> mChangeHeartBadge;
    Link<Label> mTicketLabel;

    RowList<GachaTable> mPrizes; ///< As they stand on the wheel.
    bool mIsSpinning = false;
    int mPassedBulb = 0;
};

} // namespace game
