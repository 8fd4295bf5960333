/*
 * Shows the prizes of a reward group, with the base and the mark that fit the claim state.
 */
#include "game/town/windows/UIVesselsSlot.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIVesselsSlot) {
    FIELD(mBaseGroup);
    FIELD(mItems);
    FIELD(mGetSymbols);
}

void UIVesselsSlot::SetInfo(int rewardGroup, ClaimState state) {
    ShowRandomShopPrizes(mItems, rewardGroup);
    // The state's number is the index, so mBaseGroup must follow the order of ClaimState.
    ShowOnly(mBaseGroup, static_cast<int>(state));
    mGetSymbols->SetActive(state == ClaimState::Taken);
}

} // namespace game
