#pragma once

#include "game/tables/RowRef.h"

namespace game {

class ConfigurationTables;
struct ChallengeRankingRward;
struct StageRewardTable;
struct StageScheduleTable;
struct StageTableBase;
enum class StageModeType;

class StageTables {
public:
    static RowRef<StageTableBase> GetStageTable(StageModeType type, int index);

    // The ends of the configured range of normal stages.
    int GetStartStage() const;
    int GetNormalMaxStage() const;
    /// The highest normal stage that the schedule has opened by now; all of them before its first row.
    int GetMaxStageIndex() const;
    /// How many stages behind the pivot the next town character is won; -1 when there is none.
    int GetNextVerirodStage(int pivotStageIndex, int bestClearStageIndex) const;

    /// The next reward box to claim, or the last when all are claimed.
    RowRef<StageRewardTable> GetCurrentStageRewardTable() const;
    /// The stage at which that box is won; 0 without any boxes.
    int GetStageRewardStage() const;
    /// The rewards of the ranking, sorted by place.
    const RowList<ChallengeRankingRward>& GetRankingReardList() const { return mRankingRwardList; }

protected:
    explicit StageTables(const ConfigurationTables& configuration) : mConfiguration(configuration) {}

    void StageTableWrapping();
    void NormalMaxStageSchedualeWrapping();
    void StageRewardWrapping();

private:
    int MainStageRange(size_t end) const;

    const ConfigurationTables& mConfiguration;
    RowList<ChallengeRankingRward> mRankingRwardList;
    RowList<StageScheduleTable> mNormalMaxStageSchedualeList;
    RowList<StageRewardTable> mStageRewardList;
};

} // namespace game
