/*
 * Takes the login's answer into the save and keeps the player's own facts: name, avatar, visits
 * and finished tutorial steps. The steps exist twice, as a text and as a list that is filled from
 * it on first use; `AddTutorialCache` brings the text up to date again. The time of the last visit
 * is worked out from two stored times, which `DirtyCaching` moves on.
 */
#include "game/save/CachingManager.h"
#include "game/frame/Collections.h"
#include "game/frame/LoginState.h"
#include "game/frame/Strings.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"

#include <fmt/ranges.h>

namespace game {

void CachingManager::SetUserCaching(const RSLoginPacketBody& login) {
    // A new account takes over the name of a save that it got.
    if (!login.IsNewAccount() || GetUserName().empty()) SetUserName(login.name);
    mGameCache->userCache.user.pid = login.pid;

    EventCache& events = mGameCache->eventCache;
    events.bannerDatas = login.banners;
    events.eventMasterDatas = login.eventMasters;
    // Events with the same begin and name keep the order in which the server sent them.
    std::ranges::stable_sort(events.eventMasterDatas, {},
                             [](const EventMasterData& master) { return std::tie(master.begin, master.name); });
    SetLoginTimeZone(login.timeZone, login.timeGap);

    AttendanceCache& attend = mGameCache->userCache.attend;
    // A 0 is left alone, so that `GetLastGamePlayTime` goes on answering 0 for a save that has no
    // last time yet.
    if (attend.lastTime != 0) attend.lastTime = login.lastTime;
    attend.giftItem = login.giftId;
    attend.giftCount = login.giftQty;

    // It must be known even if the game dies now, and the server then loses its data.
    if (std::exchange(mGameCache->identity, login.Identity()) != mGameCache->identity) WriteGameCaching(SyncId::Keep);
}

const std::string& CachingManager::GetUserName() const {
    return mGameCache->userCache.user.name;
}

void CachingManager::SetUserName(std::string_view name) {
    if (!name.empty()) mGameCache->userCache.user.name = name;
}

void CachingManager::SetUserNameCount(int count) {
    mGameCache->userCache.user.nameCnt = static_cast<int16_t>(count);
}

// May fall below 0 once more changes were made than are free, hence the test for more than 0 in
// `IsNickNameChangeFree`.
int CachingManager::GetNickNameChangeFreeCount() const {
    return Settings().nameChangeFreeCount - mGameCache->userCache.user.nameCnt;
}

bool CachingManager::IsNickNameChangeFree() const {
    return LoginState::Current().hasSession && GetNickNameChangeFreeCount() > 0;
}

int CachingManager::GetStandByAvatar() const {
    return mGameCache->userCache.user.avatar;
}

void CachingManager::SetStandByAvatar(int avatar) {
    mGameCache->userCache.user.avatar = static_cast<int16_t>(avatar);
    DirtyCaching();
}

void CachingManager::SetPushAgreedCaching(int64_t time) {
    mGameCache->userCache.user.pushAgreed = time;
    mGameCache->userCache.user.npushAgreed = time;
}

void CachingManager::SetFirstPay() {
    mGameCache->userCache.user.firstPay = TimeManager::DeviceTime();
}

void CachingManager::AddUserExp() {
    ++mGameCache->inventoryCache.heart.exp;
    DirtyCaching();
}

// `lastTime` moves on with each change, so a gap of over an hour means that a new visit has begun
// and `lastTime` ends the former one. With the clock at 10000, a `lastTime` of 6000 is 4000
// seconds old and is the answer; one of 7000 belongs to this visit, and the stored time is given
// instead.
int64_t CachingManager::GetLastGamePlayTime() const {
    constexpr int64_t kPause = 60 * 60; // A visit outlasts a shorter one.
    const int64_t lastTime = mGameCache->userCache.attend.lastTime;
    return TimeManager::DeviceTime() - lastTime > kPause ? lastTime : mGameCache->playGameInfoCache.lastGamePlayTime;
}

void CachingManager::GiftClear() {
    mGameCache->userCache.attend.giftItem = 0;
    mGameCache->userCache.attend.giftCount = 0;
}

void CachingManager::ReadTutorialString() {
    UserCache& cache = mGameCache->userCache;
    // An empty list counts as not read yet, so a text without steps is simply split again at the
    // next call.
    if (cache.tutorialList.empty()) AddRangeNotContains(cache.tutorialList, Text::Split2Int(cache.user.tutorials, ","));
}

bool CachingManager::IsCompleteStep(int step) {
    ReadTutorialString();
    return Contains(mGameCache->userCache.tutorialList, step);
}

void CachingManager::AddTutorialCache(std::span<const int> steps) {
    if (steps.empty()) return;
    // The old steps must be in the list before the text is rebuilt from it, or they would be lost.
    // With "1,2" saved, adding 2 and 5 gives "1,2,5".
    ReadTutorialString();
    UserCache& cache = mGameCache->userCache;
    AddRangeNotContains(cache.tutorialList, steps);
    cache.user.tutorials = fmt::format("{}", fmt::join(cache.tutorialList, ","));
    DirtyCaching();
}

} // namespace game
