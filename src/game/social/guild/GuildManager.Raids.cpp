/*
 * Keeps what is known of the guild's raids: the season, its bosses and the rankings. SetRaidInfo
 * replaces season and bosses together and sorts the bosses by expiry, latest first; the questions
 * below, such as whether one can be fought or has a reward to claim, read that list against the
 * session's time. SetRaidRankList fills the rankings and the player's own rows apart from it.
 */
#include "game/social/guild/GuildManager.h"

#include "engine/device/Device.h"
#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/GuildRows.h"

namespace game {
namespace {

constexpr int16_t kIsOver = 1;

/// The season's next boss, until the guild meets it: it can neither be fought nor claimed.
RaidBossData StandByBoss(int bossId, int64_t expire) {
    return {.bossId = static_cast<int16_t>(bossId), .expire = expire, .result = kIsOver};
}

} // namespace

void GuildManager::SetRaidInfo(int bossId, int64_t end, std::vector<RaidBossData> bosses) {
    // Stored first, since GetRaidSeasonBossData looks up the season's boss by it further down.
    mSeasonBossId = bossId;
    mRaidSeasonEnd = end;
    mRaidBossList = std::move(bosses);
    for (RaidBossData& boss : mRaidBossList) boss.maxHp = TableStore::GetData<RaidLevelTable>(boss.lv)->bossHP;
    std::ranges::stable_sort(mRaidBossList, std::greater(), &RaidBossData::expire);
    const RaidBossData* newest = GetCurrentRaidData();
    // If the newest boss isn't the season's, a stand-by entry goes in front. With season boss 3
    // and a newest boss 2 that expires at 1000, boss 3 gets 1001, so the order by expiry still
    // holds.
    if (newest && GetRaidSeasonBossData() && newest->bossId != bossId)
        mRaidBossList.insert(mRaidBossList.begin(), StandByBoss(bossId, newest->expire + 1));
}

RowRef<RaidBossTable> GuildManager::GetRaidSeasonBossData() const {
    return TableStore::GetNullableData<RaidBossTable>(mSeasonBossId);
}

int64_t GuildManager::GetRaidSeasonRemainSeconds() const {
    // Goes to zero and below once the season has ended, so callers have to test for more than 0.
    return mRaidSeasonEnd - SessionTime();
}

const RaidBossData* GuildManager::GetRaidData(int64_t bossKey) const {
    const auto found = std::ranges::find(mRaidBossList, bossKey, &RaidBossData::bossKey);
    return found == mRaidBossList.end() ? nullptr : &*found;
}

void GuildManager::SetRewardedRaidBoss(int64_t bossKey) {
    for (RaidBossData& boss : mRaidBossList)
        if (boss.bossKey == bossKey && HasRewardToClaim(boss)) boss.rewarded = true;
}

bool GuildManager::HasRewardToClaim(const RaidBossData& boss) {
    // A boss whose time ran out without the result kIsOver is in neither group: it can't be
    // claimed here nor fought by the test below.
    return boss.part && !boss.rewarded && boss.result == kIsOver;
}

bool GuildManager::CanBeFought(const RaidBossData& boss) {
    // With an expiry of 1000, this holds at 999 and no longer at 1000.
    return boss.result != kIsOver && boss.expire > SessionTime();
}

bool GuildManager::IsExistRaidBoss() const {
    const RaidBossData* boss = GetCurrentRaidData();
    return boss && GetRaidSeasonBossData() && boss->bossId == mSeasonBossId && boss->remainHp > 0 &&
           boss->expire >= SessionTime() && GetRaidSeasonRemainSeconds() > 0;
}

bool GuildManager::IsExistGuildRaidReward() const {
    return std::ranges::any_of(mRaidBossList, HasRewardToClaim);
}

void GuildManager::SetRaidRankList(const RSRaidRankListPacketBody& answer) {
    // Reset first, so a player without a guild doesn't keep the row of an earlier one.
    mMyGuildRankData.reset();
    if (IsGuildJoined()) {
        mMyGuildRankData = GuildRankData{.rank = answer.deptRank,
                                         .id = mMyGuildData.id,
                                         .name = mMyGuildData.name,
                                         .memberCnt = mMyGuildData.memberCnt,
                                         .point = answer.deptPoint,
                                         .badge = mMyGuildData.badge,
                                         .joinType = mMyGuildData.joinType,
                                         .language = mMyGuildData.language};
    }
    // Rank and points come from the answer, the rest from the save and the device.
    mMyRankData = {.rank = answer.userRank,
                   .name = CachingManager::Instance()->GetUserName(),
                   .avatar = CachingManager::Instance()->GetStandByAvatar(),
                   .country = Device::Get().Facts().country,
                   .point = answer.userPoint};
    mGuildRankList = answer.top100;
    // Lowest rank number first; equal ranks keep the order of the answer.
    std::ranges::stable_sort(mGuildRankList, {}, &GuildRankData::rank);
    mUserRankList = answer.usertop100;
    std::ranges::stable_sort(mUserRankList, {}, &UserRankData::rank);
}

} // namespace game
