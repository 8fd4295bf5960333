#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/QuestManager.h"

namespace game {

void CachingManager::SetLastAttend() {
    AttendanceCache& attend = mGameCache->userCache.attend;
    const int today = TimeManager::Instance()->DayExpire();
    if (UIUtils::IsNoticeLobbyOpen()) {
        if (std::exchange(attend.lastAttend, std::max(attend.lastAttend, today)) < today)
            UIEvent::Invoke<EventAttendBadge>();
        PlayPassSeasonRefrsh();
    }
    if (attend.shipExpire < today) {
        attend.shipExpire = today;
        attend.shipCnt = 0;
        UIEvent::Invoke<EventVesselsRefrsh>();
    }
    QuestManager::Instance()->UpdateQuest(QuestSubType::Attend);
}

int CachingManager::GetLoginRewardIndex() const {
    return mGameCache->userCache.attend.lastRewardIndex;
}

bool CachingManager::IsLoginRewardWaiting() const {
    return mGameCache->userCache.attend.lastRewardDate < TimeManager::Instance()->DayExpire();
}

void CachingManager::SetLoginReward(int index) {
    AttendanceCache& attend = mGameCache->userCache.attend;
    attend.lastRewardIndex = index;
    attend.lastRewardDate = TimeManager::Instance()->DayExpire();
}

} // namespace game
