#include "game/town/windows/UIVesselsSlot.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIVesselsSlot) {
    FIELD(mBaseGroup);
    FIELD(mItems);
    FIELD(mGetSymbols);
}

void UIVesselsSlot::SetInfo(int rewardGroup, ClaimState state) {
    const RowList<RandomShopTable>* gifts = GameTableManager::Instance()->GetBuildingGachaGroup(rewardGroup);
    for (size_t each = 0; each < mItems.size(); ++each) {
        const bool isShown = gifts && each < gifts->size();
        mItems[each]->Object().SetActive(isShown);
        if (isShown) mItems[each]->Show((*gifts)[each]->typeItem, (*gifts)[each]->valueItem);
    }
    ShowOnly(mBaseGroup, static_cast<int>(state));
    mGetSymbols->SetActive(state == ClaimState::Taken);
}

} // namespace game
