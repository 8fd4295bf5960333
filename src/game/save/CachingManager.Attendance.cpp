#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/QuestManager.h"

namespace game {

void CachingManager::SetLastAttend() {
    AttendanceCache& attend = mGameCache->userCache.attend;
    const TimeManager& time = *TimeManager::Instance();
    if (UIUtils::IsNoticeLobbyOpen()) {
        if (time.IsDateOver(attend.lastAttend)) {
            attend.lastAttend = time.DayExpire();
            UIEvent::Invoke<EventAttendBadge>();
        }
        PlayPassSeasonRefrsh();
    }
    if (time.IsDateOver(attend.shipExpire)) {
        attend.shipExpire = time.DayExpire();
        attend.shipCnt = 0;
        UIEvent::Invoke<EventVesselsRefrsh>();
    }
    QuestManager::Instance()->UpdateQuest(QuestSubType::Attend);
}

int CachingManager::GetLoginRewardIndex() const {
    return mGameCache->userCache.attend.lastRewardIndex;
}

bool CachingManager::IsLoginRewardWaiting() const {
    return TimeManager::Instance()->IsDateOver(mGameCache->userCache.attend.lastRewardDate);
}

void CachingManager::SetLoginReward(int index) {
    AttendanceCache& attend = mGameCache->userCache.attend;
    attend.lastRewardIndex = index;
    attend.lastRewardDate = TimeManager::Instance()->DayExpire();
    DirtyCaching();
}

} // namespace game
