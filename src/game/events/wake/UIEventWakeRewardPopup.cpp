/*
 * Fills the reward cells with the prizes of kWakeGacha, the group batteries draw from, at each
 * activation.
 */
#include "game/events/wake/UIEventWakeRewardPopup.h"

#include "engine/core/Describe.h"
#include "game/events/wake/Wake.h"

namespace game {

DESCRIBE(UIEventWakeRewardPopup) {
    FIELD(mRewardList);
}

void UIEventWakeRewardPopup::OnActivated() {
    UIBasePopup::OnActivated();
    ShowGachaPrizes(mRewardList, kWakeGacha);
}

} // namespace game
