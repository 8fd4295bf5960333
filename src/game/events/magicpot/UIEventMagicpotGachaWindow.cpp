/*
 * Fills the two prize lists each time the window is activated, one from the gold pot's gacha group
 * and one from the helpers' group.
 */
#include "game/events/magicpot/UIEventMagicpotGachaWindow.h"

#include "engine/core/Describe.h"
#include "game/events/magicpot/Magicpot.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIEventMagicpotGachaWindow) {
    FIELD(mGoldItems);
    FIELD(mHeartItems);
}

void UIEventMagicpotGachaWindow::OnActivated() {
    UIBasePopup::OnActivated();
    ShowGachaPrizes(mGoldItems, kPotOfGold);
    ShowGachaPrizes(mHeartItems, kPotOfHelpers);
}

} // namespace game
