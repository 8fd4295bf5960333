#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/SaveFiles.h"

namespace game {

void CachingManager::StartTime() {
    TimeManager::Instance()->StartTime({.id = GetTimeZone(), .gap = GetTimeGap(), .changed = GetTimeZoneChangeTime()});
    StoreTimeZone();
}

bool CachingManager::SetTimeZone(std::string_view timeZoneId) {
    if (!TimeManager::Instance()->SetTimeZone(timeZoneId)) return false;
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
    if (info.timeZone.empty()) info.timeZone = zone;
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
