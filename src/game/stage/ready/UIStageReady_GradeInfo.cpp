#include "game/stage/ready/UIStageReady_GradeInfo.h"

#include "engine/core/Describe.h"
#include "game/frame/Format.h"
#include "game/save/CachingManager.h"
#include "game/stage/ready/StageFacts.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIStageReady_GradeInfo) {
    FIELD(mStage);
    FIELD(mNormalHardObject);
    FIELD(mBestStars);
}

void UIStageReady_GradeInfo::SetStageIndex(StageModeType mode, int stageIndex) {
    const CachingManager& save = *CachingManager::Instance();
    const bool isNormal = mode == StageModeType::Normal;
    const int number = isNormal ? CachingManager::ConvertStageNum(stageIndex) : save.GetChallengeStep();
    SetText(mStage, Text::Format(TextTables::GetText(TextId::StageNumber), number));

    const RowRef<StageMapTable> map = FindStageMap(mode, stageIndex);
    mNormalHardObject->SetActive(isNormal && map && map->difficulty > 0);

    const int grade = save.GetStageClearGrade(mode, stageIndex);
    for (int star = 0; const Link<SceneObject>& each : mBestStars) each->SetActive(star++ < grade);
    // LATER events: the step of the winning streak, which reads 0 on a retry.
}

} // namespace game
