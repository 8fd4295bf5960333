/*
 * Grants the reward once. The time in snsFriendRwd doubles as the mark: a value above 0 refuses
 * with false and changes nothing. The goods event goes last, when the items are already in the
 * save.
 */
#include "game/social/friends/spare/FriendSNSReward.h"

#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace game {

bool OnFriendSNSRewardMessage(const FriendSNSRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    int64_t& taken = save.GameCache().userCache.user.snsFriendRwd;
    if (taken > 0) return false;
    taken = TimeManager::DeviceTime();
    save.AddItem(message.rewardItemId, message.rewardItemCount);
    save.AddCommonItemLogCache(LogSubType::SNS_REWARD, message.rewardItemId, message.rewardItemCount);
    UIEvent::Invoke<EventGoodsChange>();
    return true;
}

} // namespace game
