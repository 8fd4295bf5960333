/*
 * Looks up an event's progress, brought up to the current day, and pays out prizes: the item goes
 * into the save, then into the item log and, if wanted, to analytics.
 */
#include "game/events/EventRewards.h"

#include "game/analytics/LogManager.h"
#include "game/save/CachingManager.h"

namespace game {

EventApiData* GetTodaysEventData(int64_t eventId) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetEventData(eventId);
    if (progress) save.CheckDailyEventExpire(*progress);
    return progress;
}

void GrantEventReward(int64_t eventId, int itemId, int64_t count, TellAnalytics tell) {
    CachingManager& save = *CachingManager::Instance();
    save.AddItem(itemId, count);
    save.AddCommonItemLogCache(LogSubType::EVENT_REWARD, itemId, count, eventId);
    // This call takes an int, so the 64-bit count is narrowed for it.
    if (tell == TellAnalytics::Yes) LogManager::EventGoodsLogSend(itemId, static_cast<int>(count), "Event");
}

} // namespace game
