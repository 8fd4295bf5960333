/*
 * Keeps a cooldown end and a reward count for each type of ad in the game cache, and renews the
 * counts when the day changes.
 */
#include "game/save/CachingManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"

namespace game {

int64_t CachingManager::GetAdCoolTime(int adType) const {
    const int64_t* until = mGameCache->adCooltimeCache.coolTimes.Find(static_cast<int16_t>(adType));
    // A type without an entry gives 0, the same as a cooldown long past.
    return until ? *until : 0;
}

void CachingManager::SetAdCoolTime(int adType, int64_t until) {
    mGameCache->adCooltimeCache.coolTimes[static_cast<int16_t>(adType)] = until;
    DirtyCaching();
}

const AdrewardApiData* CachingManager::GetAdRewardCache(int adType) const {
    return mGameCache->adrewardCache.adrewards.Find(adType);
}

void CachingManager::SetAdRewardCache(int adType, int count) {
    // A count of 0 neither makes a record nor replaces an earlier count.
    if (count == 0) return;
    mGameCache->adrewardCache.adrewards[adType] = {.type = static_cast<int16_t>(adType),
                                                   .count = static_cast<int16_t>(count)};
    DirtyCaching();
}

void CachingManager::AdRewardInfoExpireRefrsh() {
    const bool isNewDay = RenewDay(mGameCache->adrewardCache, mGameCache->formerPeriods.adrewards);
    // Sent even if the day is the same; the flag tells listeners which case it is.
    UIEvent::Invoke<EventAdCountsRenewed>({isNewDay});
}

} // namespace game
