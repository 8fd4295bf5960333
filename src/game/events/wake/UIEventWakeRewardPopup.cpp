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
    ShowGachaPrizes(mRewardList, kWakeGacha);
}

} // namespace game
