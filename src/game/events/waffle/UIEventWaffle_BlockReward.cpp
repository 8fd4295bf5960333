/*
 * Shows one plate's price, prize and range of amounts. SetInfo enables the button when the waffles
 * cover the price, and a click on it goes to OnDraw, if the owner has set one.
 */
#include "game/events/waffle/UIEventWaffle_BlockReward.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace game {

DESCRIBE(UIEventWaffle_BlockReward) {
    FIELD(mStandardItem);
    FIELD(mRewardCont);
    FIELD(mCount);
    FIELD(mStateButton);
    OPERATION(OnRewardClick);
}

// Without a prize group the price and button are still updated, but the item and range stay as
// they were.
void UIEventWaffle_BlockReward::SetInfo(const EventWaffleGachaTable& plate, int64_t waffles) {
    mCount->SetText(UIUtils::GetCountComma(plate.gachaPrice));
    mStateButton->SetInteractable(waffles >= plate.gachaPrice);
    const RowList<GachaTable>* prizes = GameTableManager::Instance()->GetGachaGroup(plate.index);
    if (!prizes) return;
    // The group must hold at least one prize. Counts of 5, 1 and 3 give "1~5", while the picture
    // is that of the first prize.
    const auto [least, most] =
        std::ranges::minmax(*prizes, {}, [](const RowRef<GachaTable>& prize) { return prize->count; });
    mStandardItem->SetItemInfo(prizes->front()->itemId);
    mRewardCont->SetText(UIUtils::GetCountComma(least->count) + "~" + UIUtils::GetCountComma(most->count));
}

void UIEventWaffle_BlockReward::OnRewardClick() {
    if (OnDraw) OnDraw();
}

} // namespace game
