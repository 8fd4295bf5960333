/*
 * Puts a single running event into the save's cache and hands back the player's progress in it.
 * The event's span and the server time come from one reading of the device clock, so the event is
 * under way at once.
 */
#include "gallery/RunningEvent.h"

#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"

namespace gallery {

using namespace game;

EventApiData& StartEvent(LimitedEvent kind, int param1, int param2) {
    constexpr int64_t kDay = 24 * 60 * 60;
    const int64_t now = TimeManager::DeviceTime();
    TimeManager::Instance()->SetRealServerTime(now);
    CachingManager& save = *CachingManager::Instance();
    // Assigning the whole list drops any event that was there before.
    save.GameCache().eventCache.eventMasterDatas = {{.name = std::string(EnumName(kind)),
                                                     .widget = 1,
                                                     .param1 = param1,
                                                     .param2 = param2,
                                                     .id = static_cast<int64_t>(kind),
                                                     .begin = now - kDay,
                                                     .end = now + 5 * kDay}};
    save.GameCache().eventCache.events = {};
    // Comes after the new list and the emptied progress, so that it works from this event alone.
    save.CheckEventData();
    return *save.GetTodaysEventData(kind);
}

} // namespace gallery
