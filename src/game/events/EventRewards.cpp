#include "game/events/EventRewards.h"

#include "game/analytics/LogManager.h"
#include "game/protocol/RewardItem.h"
#include "game/save/CachingManager.h"

namespace game {
namespace {

void Add(int64_t eventId, int itemId, int64_t count, TellAnalytics tell) {
    CachingManager& save = *CachingManager::Instance();
    save.AddItem(itemId, count);
    save.AddCommonItemLogCache(LogSubType::EVENT_REWARD, itemId, count, eventId);
    if (tell == TellAnalytics::Yes) LogManager::EventGoodsLogSend(itemId, static_cast<int>(count), "Event");
    save.DirtyCaching();
}

} // namespace

void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell) {
    Add(eventId, itemId, count, tell);
    CachingManager::Instance()->WriteDirtyCaching();
}

void GrantEventRewards(int64_t eventId, std::span<const RewardItem> rewards) {
    for (const RewardItem& reward : rewards) Add(eventId, reward.itemId, reward.quantity, TellAnalytics::Yes);
    CachingManager::Instance()->WriteDirtyCaching();
}

} // namespace game
