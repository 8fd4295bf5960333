/*
 * Works out what a stage has to offer by joining table rows, the save and the level files. It
 * changes nothing itself, and a missing row gives a null row, false or empty goals instead of an
 * error.
 */
#include "game/stage/ready/StageFacts.h"

#include "game/frame/TimeManager.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageRewards.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/StageTables.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/TownRows.h"

namespace game {

RowRef<StageMapTable> FindStageMap(StageModeType mode, int stageIndex) {
    const RowRef<StageTableBase> stage = StageTables::GetStageTable(mode, stageIndex);
    return stage ? TableStore::GetNullableData<StageMapTable>(stage->stage) : RowRef<StageMapTable>();
}

std::string StageTitle(StageModeType mode, int stageIndex) {
    if (mode == StageModeType::Challenge)
        return FilledText(TextId::ChallengeStep, CachingManager::Instance()->GetChallengeStep());
    return FilledText(TextId::StageNumber, CachingManager::ConvertStageNum(stageIndex));
}

bool BringsResident(int stageIndex) {
    const RowRef<NormalStageTable> stage = TableStore::GetNullableData<NormalStageTable>(stageIndex);
    // The resident needs a row of its own: a stage whose `verirodId` finds none counts as bringing
    // nobody.
    return stage && TableStore::GetNullableData<VeriRodTable>(stage->verirodId);
}

bool EarnsMedals() {
    return UIUtils::IsNoticeLobbyOpen() && TimeManager::ServerTime() != 0;
}

int GetMedalPreview(StageModeType mode, int stageIndex) {
    const CachingManager& save = *CachingManager::Instance();
    // With stage 20 as the best clear, stage 20 gives no medals any more, while stage 21 still
    // can.
    const bool wasCleared = mode == StageModeType::Normal && stageIndex <= save.GetBestClearStageNormal();
    // The try to come isn't in the count yet: after two tries, the medals of the third are asked
    // for.
    return wasCleared || !EarnsMedals() ? 0 : GetMedalCount(mode, save.GetTryCount() + 1);
}

GoalCounts LoadStageGoals(StageModeType mode, int stageIndex) {
    GoalCounts goals;
    const RowRef<StageMapTable> map = FindStageMap(mode, stageIndex);
    if (!map) return goals;
    for (const int levelId : map->mapId) {
        // The first map id is the level that is played, so it is loaded the way `CheckLevel` does
        // it. The others come straight from their files.
        const bool isPlayed = levelId == map->mapId.front();
        const Result<Level> level =
            isPlayed ? PuzzleStageManager::Instance()->LoadLevelOf(mode, stageIndex) : LoadLevelFile(levelId);
        // The goals added so far are kept and returned.
        if (!level) break; // `CheckLevel` reports it.
        AddGoalsOfLevel(goals, *level);
    }
    return goals;
}

} // namespace game
