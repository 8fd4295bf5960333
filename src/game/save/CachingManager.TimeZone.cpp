/*
 * Keeps the saved time zone and the running `TimeManager` in step: the saved fields feed
 * `StartTime`, and `StoreTimeZone` copies back what the `TimeManager` made of them. A login's zone
 * reaches the clock only if the save has none or the same one. The player's own choice also moves
 * the stored day ends.
 */
#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"
#include "game/save/events/EventRecords.h"

namespace game {
namespace {

/// All that is of a day keeps its date.
void MoveDays(GamePlayFile& play, int64_t today, int64_t later) {
    FormerPeriodsCache& former = play.formerPeriods;
    for (int64_t* end :
         {&play.questCache.expire, &play.adrewardCache.expire, &former.quests.expire, &former.adrewards.expire})
        *end = DayEndThere(*end, today, later);
    for (auto& [id, record] : play.eventCache.events) MoveEventDay(record, today, later);
    for (FriendData& each : play.friendCache.friends) {
        // A 0 must stay 0: shifted, it would pass for a real time.
        if (each.sent != 0) each.sent += later;
    }
}

} // namespace

void CachingManager::StartTime() {
    const PlayGameInfoCache& info = mGameCache->playGameInfoCache;
    TimeManager::Instance()->StartTime(
        {.id = info.timeZone, .gap = info.timeGap, .changed = info.timeZoneTime, .day = info.timeZoneDay});
    StoreTimeZone();
}

bool CachingManager::SetTimeZone(std::string_view timeZoneId) {
    TimeManager& time = *TimeManager::Instance();
    // Both are read before the zone changes, as they would tell of the new zone's day afterwards.
    // If today ends at 100000, and the same date ends at 132400 in the new zone, `MoveDays` gets
    // 32400: nine hours later.
    const int64_t today = time.DayExprieLong();
    const int date = time.DayExpire();
    if (!time.SetTimeZone(timeZoneId)) return false;
    MoveDays(*mGameCache, today, time.EndOf(date) - today);
    StoreTimeZone();
    DirtyCaching();
    return true;
}

void CachingManager::StoreTimeZone() {
    const PlayerTimeZone& zone = TimeManager::Instance()->Zone();
    PlayGameInfoCache& info = mGameCache->playGameInfoCache;
    info.timeZone = zone.id;
    info.timeGap = zone.gap;
    info.timeZoneTime = zone.changed;
    info.timeZoneDay = zone.day;
}

const std::string& CachingManager::GetTimeZone() const {
    return mGameCache->playGameInfoCache.timeZone;
}

int64_t CachingManager::GetTimeGap() const {
    return mGameCache->playGameInfoCache.timeGap;
}

void CachingManager::SetLoginTimeZone(std::string_view zone, int64_t gap) {
    PlayGameInfoCache& info = mGameCache->playGameInfoCache;
    info.loginTimeZone = zone;
    if (info.timeZone.empty()) {
        info.timeZone = zone;
        // Another device may have taken the player west.
        info.timeZoneDay = mGameCache->userCache.attend.lastAttend;
    }
    // A save with another zone keeps its gap and its clock. For the same zone the gap may have
    // changed, so the clock starts anew with it.
    if (info.timeZone != zone) return;
    info.timeGap = gap;
    StartTime();
}

bool CachingManager::IsEqualServerTimeZone() const {
    const PlayGameInfoCache& info = mGameCache->playGameInfoCache;
    return !info.loginTimeZone.empty() && (info.timeZone.empty() || info.timeZone == info.loginTimeZone);
}

int64_t CachingManager::GetTimeZoneChangeTime() const {
    return mGameCache->playGameInfoCache.timeZoneTime;
}

} // namespace game
