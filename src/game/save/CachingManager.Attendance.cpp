/*
 * Notes daily attendance, the login reward and the day's ship count. Each dated value has a former
 * one beside it, so that a clock which was wrong for a while neither grants a day twice nor loses
 * its count.
 */
#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/DayRecords.h"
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
    // Back from a wrong date the former day goes on.
    FormerPeriodsCache& former = mGameCache->formerPeriods;
    // If the reward was taken on day A and then on a wrong day B, A is the former date. Back on A
    // the swap restores it, so IsLoginRewardWaiting doesn't offer that day's reward again.
    if (former.rewardDate == time.DayExpire()) std::swap(former.rewardDate, attend.lastRewardDate);
    const auto isOver = [&time](int date) { return time.IsDateOver(date); };
    const bool goesOn = GoesOn(former.shipExpire, attend.shipExpire, time.DayExpire(), isOver);
    if (goesOn || isOver(attend.shipExpire)) {
        // With a former count of 2 and a present one of 5, a day that goes on gets 2 back and 5
        // becomes the former. A new day starts from 0. The former count is read before it is
        // overwritten.
        former.shipCnt = std::exchange(attend.shipCnt, goesOn ? former.shipCnt : 0);
        former.shipExpire = std::exchange(attend.shipExpire, time.DayExpire());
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
    mGameCache->formerPeriods.rewardDate = std::exchange(attend.lastRewardDate, TimeManager::Instance()->DayExpire());
    DirtyCaching();
}

} // namespace game
