/*
 * Fills one cell from a stage's clear record and passes a tap on to the callback, with the stage's
 * id and the normal mode.
 */
#include "game/stage/ready/UIScrollItemStarCollect.h"

#include "engine/core/Describe.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/stage/StageRewards.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIScrollItemStarCollect) {
    FIELD(mButton);
    FIELD(mStarObjArray);
    FIELD(mLabelIndex);
    OPERATION(OnItemClick);
}

void UIScrollItemStarCollect::SetInfo(const StageClearData& info, PlayStageCallback clickCallBack) {
    mIndex = info.id;
    mClickCallBack = std::move(clickCallBack);
    // Stars beyond the grade are switched off as well, so a cell can be filled again: grade 2
    // lights slots 0 and 1 and darkens slot 2.
    for (int star = 0; const Link<SceneObject>& each : mStarObjArray) each->SetActive(star++ < info.grade);
    SetText(mLabelIndex, std::to_string(CachingManager::ConvertStageNum(info.id)));
    SetSprite(mButton, info.grade == kMostStars ? "box_pre_replay_complete" : "box_pre_replay_complete_non");
}

void UIScrollItemStarCollect::OnItemClick() {
    if (mClickCallBack) mClickCallBack(StageModeType::Normal, mIndex);
}

} // namespace game
