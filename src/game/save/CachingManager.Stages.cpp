/*
 * Keeps the player's progress through the normal stages, with grades, tries, defeats in a row and
 * rewarded stages. SetFinalStage raises the highest cleared stage; the next stage to play, the
 * grades of stages without an entry and the open rewards are all derived from it.
 * SetNormalMaxStage supplies the upper limit for the next stage, so it has to run once the tables
 * are there.
 */
#include "game/save/CachingManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/StageRows.h"

namespace game {
namespace {

constexpr int kBestGrade = 3;

} // namespace

// The first normal stage has the number 1, and an index below it gives 1 as well.
// ConvertStageIndex goes the other way without such a limit.
int CachingManager::ConvertStageNum(int index) {
    return std::max(index - kFirstNormalStage + 1, 1);
}

int CachingManager::ConvertStageIndex(int number) {
    return number + kFirstNormalStage - 1;
}

int CachingManager::GetBestClearStageNormal() const {
    return mGameCache->stageCache.final;
}

// Without a SystemConf this is the highest cleared stage itself, not the one after it.
int CachingManager::GetBestStageNormal() const {
    return GameTableManager::Instance()->SystemConf() ? GetBestStageInfo().index : GetBestClearStageNormal();
}

// The stage after the highest cleared one. Whoever has cleared the last stage gets that one again,
// and a new player gets kFirstNormalStage instead of a lower index.
StageChoice CachingManager::GetBestStageInfo() const {
    const int best = GetBestClearStageNormal();
    return {StageModeType::Normal, best >= mNormalMaxStage ? mNormalMaxStage : std::max(best + 1, kFirstNormalStage)};
}

// The exchange stores the new value and compares the old one in one step, so the lobby is
// refreshed only when the limit has changed.
void CachingManager::SetNormalMaxStage() {
    const int highest = GameTableManager::Instance()->GetMaxStageIndex();
    if (std::exchange(mNormalMaxStage, highest) != highest) UIEvent::Invoke<EventLobbyRefresh>();
}

// A stage that isn't higher than the best one changes nothing, so replaying an old stage keeps the
// try count. The progress is stored a second time in the stars' tab, the one that is uploaded.
void CachingManager::SetFinalStage(int index) {
    if (index <= GetBestClearStageNormal()) return;
    mGameCache->stageCache.final = static_cast<int16_t>(index);
    mGameCache->inventoryCache.pice.finalStage = static_cast<int16_t>(index);
    mGameCache->userCache.playPass.trycnt = 0;
    DirtyCaching();
}

// A stored grade goes first. A stage without one must have been passed if it lies before the next
// stage to play, and gets the best grade; that stage itself and later ones get 0.
int CachingManager::GetStageClearGrade(StageModeType mode, int index) const {
    if (mode != StageModeType::Normal) return 0;
    const auto* cleared = mGameCache->stageClearDataCache.StageClearDatas.Find(static_cast<int16_t>(index));
    if (cleared) return cleared->grade;
    return index < GetBestStageNormal() ? kBestGrade : 0;
}

// True means that the grade was stored as a first or better one. An equal grade returns false and
// leaves the save unmarked.
bool CachingManager::AddStageClearData(const StageClearData& cleared) {
    auto& grades = mGameCache->stageClearDataCache.StageClearDatas;
    const StageClearData* before = grades.Find(cleared.id);
    if (before && before->grade >= cleared.grade) return false;
    grades[cleared.id] = cleared;
    DirtyCaching();
    return true;
}

void CachingManager::AddStageTryCount() {
    ++mGameCache->userCache.playPass.trycnt;
    DirtyCaching();
}

int CachingManager::GetTryCount() const {
    return mGameCache->userCache.playPass.trycnt;
}

// With stages cleared up to 12 and rewarded up to 10, this holds for 11 and 12.
bool CachingManager::IsStageClearGachaReward(int index) const {
    return index <= GetBestClearStageNormal() && index > GetClearGachaStage();
}

void CachingManager::SetClearGachaStage(int index) {
    // The max lets the mark only rise, so a lower index can't open rewards again that were already
    // given.
    mGameCache->stageCache.rewardedStage = static_cast<int16_t>(std::max(index, GetClearGachaStage()));
    DirtyCaching();
}

int CachingManager::GetClearGachaStage() const {
    return mGameCache->stageCache.rewardedStage;
}

// Counts the defeats that follow on the same stage. A win, or any result on another stage, sets
// the count to 0 and remembers the stage: after stage 6, three losses on stage 7 give 0, 1 and 2.
void CachingManager::SetConsDefeat(StageResult result, int stage) {
    UserTabData& user = mGameCache->userCache.user;
    if (result != kStageWon && stage == user.consDefStage) {
        ++user.consDefeats;
    } else {
        user.consDefeats = 0;
        user.consDefStage = static_cast<int16_t>(stage);
    }
    DirtyCaching();
}

int CachingManager::GetConsDefeats() const {
    return mGameCache->userCache.user.consDefeats;
}

} // namespace game
