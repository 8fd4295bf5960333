/*
 * Answers questions about stages from the tables, the clock and the player's progress. The
 * wrapping functions sort the schedule, the reward boxes and the ranking rewards, and the getters
 * rely on that order: the last opening that is due sets the highest stage, and the first box
 * beyond the claimed stage is the current one. The range of normal stages is read from the system
 * configuration at each call.
 */
#include "game/tables/lookups/StageTables.h"

#include "game/frame/TimeManager.h"
#include "game/tables/PlayerFacts.h"
#include "game/tables/lookups/ConfigurationTables.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"

namespace game {

void StageTables::StageTableWrapping() {
    mRankingRwardList = SortedBy(&ChallengeRankingRward::index);
}

void StageTables::NormalMaxStageSchedualeWrapping() {
    mNormalMaxStageSchedualeList = SortedBy(&StageScheduleTable::openTime);
}

void StageTables::StageRewardWrapping() {
    mStageRewardList = SortedBy(&StageRewardTable::stageIndex);
}

RowRef<StageTableBase> StageTables::GetStageTable(StageModeType type, int index) {
    if (type == StageModeType::Normal) return TableStore::GetNullableData<NormalStageTable>(index);
    if (type == StageModeType::Challenge) return TableStore::GetNullableData<SpecialStageTable>(index);
    return nullptr;
}

int StageTables::MainStageRange(size_t end) const {
    const std::vector<int>& range = OrBlank(mConfiguration.SystemConf()).mainStageRange;
    // A range too short for this end gives the first normal stage, so a list of one number is
    // never read at position 1.
    return end < range.size() ? range[end] : kFirstNormalStage;
}

int StageTables::GetStartStage() const {
    return MainStageRange(0);
}

int StageTables::GetNormalMaxStage() const {
    return MainStageRange(1);
}

int StageTables::GetMaxStageIndex() const {
    const int64_t now = TimeManager::Now();
    int highest = GetNormalMaxStage();
    for (const auto& opening : mNormalMaxStageSchedualeList) {
        // Each due row replaces the one before, so the latest opening wins even if its stage is
        // lower. With stage 50 opening at time 100 and stage 80 at 200, time 150 gives 50.
        if (opening->openTime <= now) highest = opening->openStage;
    }
    return highest;
}

int StageTables::GetNextVerirodStage(int pivotStageIndex, int bestClearStageIndex) const {
    const int highest = GetMaxStageIndex();
    for (int passed = bestClearStageIndex; passed < highest; ++passed) {
        const auto stage = TableStore::GetNullableData<NormalStageTable>(passed + 1);
        // A gap in the stage ids ends the search, so a character behind it isn't found and the
        // result is -1.
        if (!stage) break;
        // The search starts behind the best clear, but the distance counts from the pivot: with
        // pivot 10, best clear 12 and the next character at stage 15, the result is 5.
        if (stage->verirodId > 0) return passed + 1 - pivotStageIndex;
    }
    return -1;
}

RowRef<StageRewardTable> StageTables::GetCurrentStageRewardTable() const {
    if (mStageRewardList.empty()) return nullptr;
    const int claimed = PlayerFacts::Current().GetClearGachaStage();
    // Strictly above the claimed stage: with boxes at 10 and 20, a claimed 10 gives the box at 20.
    // A claimed 20 finds none and falls back to the last box, which exists because an empty list
    // has returned already.
    const auto next = FirstOf(&mStageRewardList, [=](const StageRewardTable& box) { return box.stageIndex > claimed; });
    return next ? next : mStageRewardList.back();
}

int StageTables::GetStageRewardStage() const {
    return OrBlank(GetCurrentStageRewardTable()).stageIndex;
}

} // namespace game
