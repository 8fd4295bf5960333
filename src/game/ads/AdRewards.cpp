/*
 * Carries out the messages that advertisements lead to: a heart is paid through RewardView, and a
 * rest is written to the save. RewardView counts the view and saves the goods before it opens the
 * popup and raises the event, so whatever refreshes then can read the new amounts.
 */
#include "game/ads/AdRewards.h"

#include "game/ads/AdManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/RewardItem.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/Rewards.h"

namespace game {

void RewardView(AdApiType type, GoodsType goods, int quantity) {
    const int item = static_cast<int>(goods);
    CachingManager& save = *CachingManager::Instance();
    AdManager::Instance()->CountView(type);
    save.AddItem(item, quantity);
    save.AddCommonItemLogCache(LogSubType::AD_REWARD, item, quantity, item);
    UIUtils::ShowRewardPopup(std::array{RewardItem{.itemId = item, .quantity = quantity}});
    UIEvent::Invoke<EventGoodsChange>();
}

bool OnAdStageHeartMessage(const AdStageHeartMsg&) {
    RewardView(AdApiType::STAGE_HEART, GoodsType::Heart, 1);
    return true;
}

bool OnAdRest(const AdRestMsg& message) {
    // The save holds the end of the rest, not its length: 30 seconds asked for at 1000 are kept as
    // 1030.
    CachingManager::Instance()->SetAdCoolTime(static_cast<int>(message.type), TimeManager::Now() + message.seconds);
    return true;
}

} // namespace game
