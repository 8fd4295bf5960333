// `heartRT` is the moment from which the next heart is counted.

#include "game/save/CachingManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

/// 999 minutes, which the top bar can still show. Only a clock that was set back makes the wait so long.
constexpr int64_t kAddHeartMaxTime = 59'940;
/// Whoever gets hearts by setting the clock on must wait for them afterwards, but no longer than this.
constexpr int64_t kLongestWaitForAClock = 2 * 24 * 3600;

} // namespace

// Credits the hearts that have come back since heartRT and works out the seconds until the next.
// Only whole periods are taken off, so a period already begun isn't lost: with a period of 600 and
// heartRT 1500 seconds ago, 2 hearts come, heartRT moves on by 1200, and 300 seconds remain. With
// full hearts, or without a period, the remaining time is 0.
void CachingManager::UpdateHeartTime() {
    HeartTabData& hearts = mGameCache->inventoryCache.heart;
    const int most = Settings().heartMax;
    const int64_t period = Settings().heartRegen;
    mHeartUpdateRemainTime = 0;
    if (hearts.heart >= most || period <= 0) return;

    const int64_t now = TimeManager::Now();
    // A clock that was set back leaves heartRT in the future, and this limits how far. The lower
    // bound of 0 keeps the subtraction below from overflowing on a negative value.
    hearts.heartRT = std::clamp<int64_t>(hearts.heartRT, 0, now + kLongestWaitForAClock);
    // While heartRT still lies ahead the difference is negative, and the max makes it no hearts
    // instead of a loss.
    const int64_t gained = std::max<int64_t>(now - hearts.heartRT, 0) / period;
    hearts.heart = static_cast<int>(std::min<int64_t>(hearts.heart + gained, most));
    hearts.heartRT += gained * period;
    if (hearts.heart < most)
        mHeartUpdateRemainTime = static_cast<int>(std::min(hearts.heartRT - now + period, kAddHeartMaxTime));
}

// Gives the stored count without crediting what has come back since, so UpdateHeartTime has to run
// first, as in IsStageStartAble.
int CachingManager::GetTotalHeartCount() const {
    return mGameCache->inventoryCache.heart.heart;
}

// GetCopyHeartData must come first, since it also refreshes the remaining time read below. The
// next heart takes that time and the others a whole period each: 3 missing, 200 seconds left and a
// period of 600 give 200 + 600 * 2 = 1400.
int CachingManager::GetHeartFullTime() {
    const int missing = Settings().heartMax - GetCopyHeartData().heart;
    return missing > 0 ? mHeartUpdateRemainTime + Settings().heartRegen * (missing - 1) : 0;
}

// The first update credits what was due under the old count, and the last one fits the remaining
// time to the new count.
void CachingManager::AddHeartItem(int count) {
    UpdateHeartTime();
    HeartTabData& hearts = mGameCache->inventoryCache.heart;
    const int most = Settings().heartMax;
    const int64_t wanted = int64_t{hearts.heart} + count;

    const bool overflows = count > 0 && wanted > most;
    const bool leavesFull = count < 0 && hearts.heart >= most;
    // The wait starts from now when an addition passes the limit or when hearts are spent from a
    // full count; otherwise the time spent full would be credited at once. The max keeps a heartRT
    // that lies ahead, so that adding or spending can't shorten that wait.
    if (overflows || leavesFull) hearts.heartRT = std::max(hearts.heartRT, TimeManager::Now());
    // Additions stop at the limit, but a count already above it isn't cut: with a limit of 5, 4 +
    // 3 gives 5, 8 + 1 stays 8 and 8 - 1 gives 7. The 0 in the upper bound keeps it from falling
    // below the lower one, which std::clamp doesn't allow.
    hearts.heart = static_cast<int>(std::clamp<int64_t>(wanted, 0, std::max({hearts.heart, most, 0})));
    DirtyCaching();
    UpdateHeartTime();
    QuestManager::Instance()->UpdateItemQuest(static_cast<int>(GoodsType::Heart), count);
}

// Stores both values as given, without the limit that AddHeartItem keeps and without telling the
// quests.
void CachingManager::SetHeart(int totalHeart, int64_t heartRT) {
    mGameCache->inventoryCache.heart.heart = totalHeart;
    mGameCache->inventoryCache.heart.heartRT = heartRT;
    DirtyCaching();
}

// The flag is set before the payment, since after the last heart is paid the count would be 0. A
// stage begun without hearts, in an unlimited period, leaves it false, so no heart is given back
// that wasn't paid.
void CachingManager::PayHeartForStage() {
    mGameCache->holdsHeartOfStage = GetItemCount(GoodsType::Heart) > 0;
    AddItem(GoodsType::Heart, -1);
}

// The exchange clears the flag, so a paid heart is settled once: either spent here or given back
// by ReturnHeartOfStage.
void CachingManager::SpendHeartOfStage() {
    if (std::exchange(mGameCache->holdsHeartOfStage, false)) WriteGameCaching(SyncId::Keep);
}

void CachingManager::ReturnHeartOfStage() {
    if (!std::exchange(mGameCache->holdsHeartOfStage, false)) return;
    AddItem(GoodsType::Heart, 1);
    WriteDirtyCaching();
}

HeartTabData CachingManager::GetCopyHeartData() {
    UpdateHeartTime();
    return mGameCache->inventoryCache.heart;
}

bool CachingManager::IsStageStartAble() {
    UpdateHeartTime();
    return IsUseHeartPeriod() || GetTotalHeartCount() > 0;
}

// Without a valid item the end is 0, which lies before any present time, so the answer is false.
bool CachingManager::IsUseHeartPeriod() {
    return TimeManager::Now() < GetHeartPeriodTime();
}

int64_t CachingManager::GetHeartPeriodTime() {
    return ExpiryOf(Settings().heartUnlimit);
}

} // namespace game
