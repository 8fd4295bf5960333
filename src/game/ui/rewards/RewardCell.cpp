/*
 * Fills reward cells with a picture and a count, alone or as a row of possible prizes. A claim
 * cell adds a state to this: showing it stores the state, from which its look, its tick, its
 * icon's fading and its button follow. A tap then reads the stored state to choose the callback,
 * so the state has to be changed through ShowState.
 */
#include "game/ui/rewards/RewardCell.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

// The member pointers name the columns for item and count, so that tables with different rows
// share this loop. With three cells and two prizes, cells 0 and 1 are filled and cell 2 is hidden.
// Prizes beyond the last cell are dropped, and a null list hides all cells.
template <class Row>
void ShowPrizes(std::span<const Link<RewardCell>> cells, const RowList<Row>* prizes, int Row::* item,
                int Row::* count) {
    for (size_t place = 0; place < cells.size(); ++place) {
        const bool isThere = prizes && place < prizes->size();
        cells[place]->Object().SetActive(isThere);
        if (isThere) cells[place]->Show((*(*prizes)[place]).*item, (*(*prizes)[place]).*count);
    }
}

} // namespace

DESCRIBE(RewardCell) {
    FIELD(mIcon);
    FIELD(mCount);
}

void RewardCell::Show(int itemId, int64_t count) {
    // The row is used without a check, so the id must be in the item table.
    mIcon->SetSprite(TableStore::GetData<ItemTable>(itemId)->icon);
    ShowCount(count);
}

void RewardCell::ShowCount(int64_t count) {
    mCount->SetText(UIUtils::GetCountForX(count));
}

void ShowGachaPrizes(std::span<const Link<RewardCell>> cells, int gachaGroup) {
    ShowPrizes(cells, GameTableManager::Instance()->GetGachaGroup(gachaGroup), &GachaTable::itemId, &GachaTable::count);
}

void ShowRandomShopPrizes(std::span<const Link<RewardCell>> cells, int shopGroup) {
    ShowPrizes(cells, GameTableManager::Instance()->GetBuildingGachaGroup(shopGroup), &RandomShopTable::typeItem,
               &RandomShopTable::valueItem);
}

DESCRIBE(ClaimSlot) {
    FIELD(mButton);
    FIELD(mLooks);
    FIELD(mTick);
    OPERATION(Claim);
}

void ClaimSlot::Show(int itemId, int64_t count, ClaimState state) {
    RewardCell::Show(itemId, count);
    ShowState(state);
}

void ClaimSlot::ShowState(ClaimState state) {
    mState = state;
    // The state's number is the index into mLooks: NotYet 0, Ready 1, Taken 2.
    ShowOnly(mLooks, static_cast<int>(state));
    const bool isTaken = state == ClaimState::Taken;
    mTick->SetActive(isTaken);
    mIcon->SetColor(kWhite.WithAlpha(isTaken ? 0.45f : 1));
    // OnTooEarly is looked at here and not at the tap, so setting it later doesn't enable the
    // button until the state is shown again.
    const bool answers = state == ClaimState::Ready || (state == ClaimState::NotYet && OnTooEarly);
    mButton->SetInteractable(answers);
}

// A taken reward has no callback, so a tap on it does nothing.
void ClaimSlot::Claim() {
    // The callback may fill the cell anew, and with it itself.
    const auto answer = mState == ClaimState::Ready ? OnClaim : mState == ClaimState::NotYet ? OnTooEarly : nullptr;
    if (answer) answer();
}

} // namespace game
