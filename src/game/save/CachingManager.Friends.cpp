/*
 * Stores the friend lists and the count of hearts sent, and renews both for a new day.
 * SetFriendCache replaces the lists, recounts the friends and then checks the day, so hearts from
 * a day that is over are cleared at once.
 */
#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"

namespace game {
namespace {

constexpr int64_t kLongestDay = 25 * 60 * 60; ///< When summer ends.

} // namespace

void CachingManager::SetFriendCache(FriendCache lists, int64_t hsRefresh, int hsCnt, int64_t snsFriendRwd) {
    mGameCache->friendCache = std::move(lists);
    UserTabData& user = mGameCache->userCache.user;
    user.hsRefresh = hsRefresh;
    user.hsCnt = static_cast<int16_t>(hsCnt);
    // A value above 0 that is already stored is kept; only 0 or less gives way to the new one.
    if (user.snsFriendRwd <= 0) user.snsFriendRwd = snsFriendRwd;
    user.friendTime = TimeManager::Now();
    SetFriendCount();
    CheckFriendHeartRefresh();
}

void CachingManager::SetFriendRecommendCache(std::vector<FriendData> recommends) {
    mGameCache->friendRecommendCache.recommends = std::move(recommends);
    mGameCache->friendRecommendCache.time = TimeManager::Now();
}

void CachingManager::SetFriendCount() {
    const std::vector<FriendData>& friends = mGameCache->friendCache.friends;
    UserTabData& user = mGameCache->userCache.user;
    user.friendCnt = static_cast<int16_t>(friends.size());
    // Whatever its name says, this counts the friends who are not from a social network.
    user.snsFriendCnt = static_cast<int16_t>(std::ranges::count(friends, 0, &FriendData::facebook));
}

int64_t CachingManager::GetUserFriendTime() const {
    return mGameCache->userCache.user.friendTime;
}

void CachingManager::AddHeartSendCount() {
    ++mGameCache->userCache.user.hsCnt;
}

int CachingManager::GetHeartSendCount() const {
    return mGameCache->userCache.user.hsCnt;
}

/// The server counts the hearts, and a day of its own ends at each local midnight, also after a journey west.
void CachingManager::CheckFriendHeartRefresh() {
    const TimeManager& time = *TimeManager::Instance();
    UserTabData& user = mGameCache->userCache.user;
    // Until the refresh time has passed nothing changes and no event is sent.
    if (time.SecondsLeft(user.hsRefresh, kLongestDay) > 0) return;
    user.hsRefresh = time.GetNextDayTimeUnixTimestamp(time.GetLocalTime());
    std::vector<FriendData>& friends = mGameCache->friendCache.friends;
    // One heart that still counts for today is enough to keep the whole count, so a renewal within
    // the same day doesn't give the sent hearts back.
    if (std::ranges::none_of(friends, IsDoneForToday, &FriendData::sent)) user.hsCnt = 0;
    for (FriendData& each : friends) {
        // Only marks that no longer hold today are cleared, so a friend who had a heart today
        // stays marked.
        if (!IsDoneForToday(each.sent)) each.sent = 0;
    }
    UIEvent::Invoke<EventFriendHeartsRenewed>();
}

} // namespace game
