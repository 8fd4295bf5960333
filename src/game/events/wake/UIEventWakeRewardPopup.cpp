#include "game/events/wake/UIEventWakeRewardPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/events/wake/Wake.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

DESCRIBE(UIEventWakeRewardPopup) {
    FIELD(mRewardList);
}

void UIEventWakeRewardPopup::OnActivated() {
    UIBasePopup::OnActivated();
    const RowList<GachaTable>* prizes = GameTableManager::Instance()->GetGachaGroup(kWakeGacha);
    for (size_t place = 0; place < mRewardList.size(); ++place) {
        const bool isThere = prizes && place < prizes->size();
        mRewardList[place]->Object().SetActive(isThere);
        if (isThere) mRewardList[place]->Show((*prizes)[place]->itemId, (*prizes)[place]->count);
    }
}

} // namespace game
