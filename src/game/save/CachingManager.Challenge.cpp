/*
 * Keeps the challenge's season, steps, trophies and rankings in the stage cache. The season number
 * is also the time at which the season ends. ChallengeInfoExpireRefrsh ends a season that is over
 * and sets mChallengeWeek, which the stage lookups use, so it has to run before them.
 */
#include "game/save/CachingManager.h"
#include "engine/net/Network.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"

namespace game {
namespace {

constexpr int kChallengeStageBase = 20'000;
constexpr int kStepsWithoutSettings = 200;

int MaxStep() {
    const auto& contents = GameTableManager::Instance()->ContentsConf();
    return contents ? contents->maxChallengeStep : kStepsWithoutSettings;
}

// The step is an index from 0 into the week's stages. A week without a row and a step outside the
// list both give nullopt, and each caller picks its own substitute.
std::optional<int> ScheduledStage(int week, int step) {
    const auto row = TableStore::GetNullableData<ChallengeSchedule>(week);
    if (!row || step < 0 || step >= std::ssize(row->specialStage)) return std::nullopt;
    return row->specialStage[step];
}

std::vector<RankData> ByRank(std::vector<RankData> rows) {
    std::ranges::stable_sort(rows, {}, &RankData::rank);
    return rows;
}

} // namespace

/// A game that has never had any way to a server, or was started without one, goes by its own date.
bool CachingManager::IsChallengeWeekKnown() const {
    const bool isServers = HasTableCache() && GetChallengeEndTime() != 0 && Network::Get().HasTransport();
    return !isServers || TimeManager::Instance()->IsResponseServerTime();
}

int64_t CachingManager::GetCurrentChallengeWeek() const {
    // While the week is unknown, the stored season decides. One second before its end still lies
    // within it; the end itself doesn't.
    return ChallengeWeekAt(IsChallengeWeekKnown() ? TimeManager::Now() : GetChallengeEndTime() - 1);
}

ChallengeTapData CachingManager::NewChallengeTapData() {
    return {.season = ChallengeSeasonAt(TimeManager::Now())};
}

bool CachingManager::CheckChallengeInfoExpire(int64_t season) {
    // Any other season counts as expired, an earlier one too, so a clock that was set back also
    // ends the stored season.
    return season != NewChallengeTapData().season;
}

WeekState CachingManager::ChallengeState() const {
    if (!IsChallengeWeekKnown())
        return TimeManager::Now() < GetChallengeEndTime() ? WeekState::GoesOn : WeekState::MayBeOver;
    return CheckChallengeInfoExpire(GetChallengeEndTime()) ? WeekState::Over : WeekState::GoesOn;
}

void CachingManager::ChallengeInfoExpireRefrsh() {
    SetNormalMaxStage();
    // Taking 1 off before the remainder and adding it afterwards keeps the result from 1 to
    // kWeeksOfSchedule. With a schedule of 10 weeks, week 10 stays 10 and week 11 becomes 1. This
    // comes before the early return, so the week is set even if the season goes on.
    mChallengeWeek = static_cast<int>((GetCurrentChallengeWeek() - 1) % kWeeksOfSchedule) + 1;
    if (!CheckChallengeInfoExpire()) return;

    StageCache& stages = mGameCache->stageCache;
    ChallengeTapData begun = NewChallengeTapData();
    ChallengeTapData& former = mGameCache->formerPeriods.challenge;
    if (former.season == begun.season) begun = former; // Only a wrong clock had ended it.
    // The season that ends becomes the former one, so its steps and trophies can come back. begun
    // is already a copy, so overwriting former doesn't harm it.
    former = std::exchange(stages.challenge, begun);
    stages.challengeInfo = {};
    UIEvent::Invoke<EventLobbyRefresh>();
}

int64_t CachingManager::GetChallengeEndTime() const {
    return mGameCache->stageCache.challenge.season;
}

int CachingManager::GetStageGrade() const {
    return mGameCache->stageCache.challenge.finalStage;
}

int CachingManager::GetChallengeStep() const {
    // A grade of 5 gives step 6. At the maximum the step stays there, though SetChallengeStep
    // itself sets no limit on the grade.
    return std::min(GetStageGrade() + 1, MaxStep());
}

bool CachingManager::IsMaxChallengeStage() const {
    return GetStageGrade() >= MaxStep();
}

void CachingManager::SetChallengeStep() {
    mGameCache->userCache.playPass.trycnt = 0;
    ++mGameCache->stageCache.challenge.finalStage;
    mGameCache->stageCache.challengeInfo.rankingChangeTime = 0; // The rank was that of fewer trophies.
    DirtyCaching();
}

int CachingManager::GetChallengeStageIndex(int step) const {
    return ScheduledStage(mChallengeWeek, step).value_or(0);
}

// A normal stage is kept as it is, while for other modes the number is a step to look up. If step
// 7 isn't in the schedule it becomes 20007, where GetChallengeStageIndex would give 0.
void CachingManager::SetLastSelectStage(StageModeType mode, int stage) {
    const bool isIndex = mode == StageModeType::Normal;
    mLastSelectStage = {mode,
                        isIndex ? stage : ScheduledStage(mChallengeWeek, stage).value_or(kChallengeStageBase + stage)};
}

int CachingManager::GetTrophyCount() const {
    return mGameCache->stageCache.challenge.trophy;
}

void CachingManager::AddTrophyCount(int count) {
    mGameCache->stageCache.challenge.trophy += count;
    DirtyCaching();
}

void CachingManager::SetChallengeInfo(int64_t season, int rank, std::vector<RankData> top100) {
    // The renewal may clear challengeInfo, so it has to come before the new rank and list are
    // stored.
    if (season != GetChallengeEndTime()) ChallengeInfoExpireRefrsh();
    ChallengeData& info = mGameCache->stageCache.challengeInfo;
    info.rank = rank;
    info.rankingChangeTime = TimeManager::Now();
    info.ranking = ByRank(std::move(top100));
}

void CachingManager::SetChallengeMyRankInfo(std::vector<RankData> myRank) {
    mGameCache->stageCache.challengeInfo.myRanking = ByRank(std::move(myRank));
}

const ChallengeData& CachingManager::GetLastChallengeInfo() const {
    return mGameCache->stageCache.challengeInfo;
}

} // namespace game
