#include "game/events/magicpot/UIEventMagicpotGachaWindow.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/events/magicpot/Magicpot.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {
namespace {

void ShowPrizes(std::span<const Link<RewardCell>> cells, int pot) {
    const RowList<GachaTable>* prizes = GameTableManager::Instance()->GetGachaGroup(pot);
    for (size_t place = 0; place < cells.size(); ++place) {
        const bool isThere = prizes && place < prizes->size();
        cells[place]->Object().SetActive(isThere);
        if (isThere) cells[place]->Show((*prizes)[place]->itemId, (*prizes)[place]->count);
    }
}

} // namespace

DESCRIBE(UIEventMagicpotGachaWindow) {
    FIELD(mGoldItems);
    FIELD(mHeartItems);
}

void UIEventMagicpotGachaWindow::OnActivated() {
    UIBasePopup::OnActivated();
    ShowPrizes(mGoldItems, kPotOfGold);
    ShowPrizes(mHeartItems, kPotOfHelpers);
}

} // namespace game
