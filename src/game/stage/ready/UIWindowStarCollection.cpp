/*
 * Fills a replay window from the save: one list with the cleared normal stages, and one with those
 * of them that lack the most stars. SetChangeStageSceneEvent collects the stages once, fills the
 * first list, cuts the same vector down for the second, and then picks the tab.
 */
#include "game/stage/ready/UIWindowStarCollection.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/stage/StageRewards.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/list/UIListView.h"

namespace game {
namespace {

std::vector<StageClearData> ClearedStages(const CachingManager& save) {
    std::vector<StageClearData> stages;
    // Both ends count: with a best clear of 120 and a highest stage of 100, the list stops at 100.
    const int last = std::min(save.GetBestClearStageNormal(), save.GetNormalMaxStage());
    for (int index = kFirstNormalStage; index <= last; ++index) {
        if (!TableStore::GetNullableData<NormalStageTable>(index)) continue;
        const int grade = save.GetStageClearGrade(StageModeType::Normal, index);
        stages.push_back({.id = static_cast<int16_t>(index), .grade = static_cast<int16_t>(grade)});
    }
    return stages;
}

void Fill(UIListView& list, const std::vector<StageClearData>& stages, const PlayStageCallback& play) {
    // The closure keeps its own copy of the stages, since the caller shortens its vector right
    // after the first fill.
    list.OnUpdateItem = [stages, play](int index, SceneObject& item) {
        item.Get<UIScrollItemStarCollect>().SetInfo(stages[static_cast<size_t>(index)], play);
    };
    list.Init(static_cast<int>(stages.size()));
}

} // namespace

DESCRIBE(UIWindowStarCollection) {
    FIELD(mTabs);
    FIELD(mListViewArray);
    FIELD(mAllClearGroupObject);
}

void UIWindowStarCollection::SetChangeStageSceneEvent(const PlayStageCallback& callback, StarCollectionTab tab) {
    std::vector<StageClearData> stages = ClearedStages(*CachingManager::Instance());
    Fill(*mListViewArray[0], stages, callback);

    std::erase_if(stages, [](const StageClearData& stage) { return stage.grade == kMostStars; });
    Fill(*mListViewArray[1], stages, callback);
    mAllClearGroupObject->SetActive(stages.empty());

    // The enum's values serve as tab numbers, so their order must stay that of the tabs.
    mTabs->Select(static_cast<int>(tab));
}

} // namespace game
