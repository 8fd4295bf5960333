#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/treasure/Treasure.h"

namespace game {

class RewardCell;
class UIScrollItem_EventTreasure;

/// Treasure isle, with its chests of today. A prize is saved before its chest bursts open.
class UIEventTreasurePopup : public UIEventBasePopup {
    COMPONENT(UIEventTreasurePopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;
    void Close() override;

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 3; }

private:
    void StartGacha(int place);
    Routine Reveal(int place, RowRef<GachaTable> prize);

    void OnOpenClick();
    void OnItemRewardGachaListClick();

    std::vector<Link<UIScrollItem_EventTreasure>> mTreasureBoxes;
    Link<RewardCell> mRewardParent;
    Link<SceneObject> mBurst;                  ///< Light behind the prize.
    std::vector<Link<SceneObject>> mOpenGroup; ///< For a full chest, and while there is none.
};

} // namespace game
