/*
 * Fills the prize slots in order of `index` and marks as taken the capsules that the given
 * progress lists as drawn. With eight slots and six capsules the last two slots are hidden;
 * capsules beyond the last slot aren't shown.
 */
#include "game/events/capsule/UIEventCapsuleRewardPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/events/capsule/Capsule.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIEventCapsuleRewardPopup) {
    FIELD(mPrizes);
}

void UIEventCapsuleRewardPopup::SetItemInfo(const EventApiData& progress) {
    const RowList<EventCapsuleTable> capsules = SortedBy(&EventCapsuleTable::index);
    for (size_t place = 0; place < mPrizes.size(); ++place) {
        mPrizes[place]->Object().SetActive(place < capsules.size());
        // The slot is hidden by now, and there is no row to read at this place.
        if (place >= capsules.size()) continue;
        const EventCapsuleTable& capsule = *capsules[place];
        const bool isDrawn = CapsuleProgress::kDrawn.Hold(progress, capsule.index);
        mPrizes[place]->Show(capsule.rewardId, capsule.rewardCount, isDrawn ? ClaimState::Taken : ClaimState::NotYet);
    }
}

} // namespace game
