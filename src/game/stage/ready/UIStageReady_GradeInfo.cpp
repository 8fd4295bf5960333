/*
 * Fills the head of the ready window from the stage's facts and the save. `SetStageIndex` can be
 * called repeatedly for the same stage, as it sets all parts anew, and it ends in `ShowStreak`,
 * which depends on the mode, on `retry` and on the state of the event.
 */
#include "game/stage/ready/UIStageReady_GradeInfo.h"

#include "engine/core/Describe.h"
#include "game/events/booster/Booster.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/ready/UIDifficultySign.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIStageReady_GradeInfo) {
    FIELD(mStage);
    FIELD(mNormalHardObject);
    FIELD(mBestStars);
    FIELD(mStreak);
    FIELD(mStreakIcon);
    FIELD(mStreakStep);
    OPERATION(OnBoosterEventClick);
}

void UIStageReady_GradeInfo::SetStageIndex(StageModeType mode, int stageIndex, Retry retry) {
    const CachingManager& save = *CachingManager::Instance();
    const bool isNormal = mode == StageModeType::Normal;
    SetText(mStage, StageTitle(mode, stageIndex));

    const RowRef<StageMapTable> map = FindStageMap(mode, stageIndex);
    // The sign is for normal stages; a difficulty of 0 hides it, also when the map has no row.
    mNormalHardObject->Show(isNormal && map ? map->difficulty : 0);

    const int grade = save.GetStageClearGrade(mode, stageIndex);
    for (int star = 0; const Link<SceneObject>& each : mBestStars) each->SetActive(star++ < grade);
    ShowStreak(mode, stageIndex, retry);
}

void UIStageReady_GradeInfo::ShowStreak(StageModeType mode, int stageIndex, Retry retry) {
    const CachingManager& save = *CachingManager::Instance();
    const bool isNormal = mode == StageModeType::Normal;
    // A normal stage shows the streak only if it is the furthest one, so replaying an earlier
    // stage hides it.
    const bool isNext = isNormal && stageIndex == save.GetBestStageNormal();
    const bool isOpen = save.IsOpenedEvent(LimitedEvent::BOOSTER) != 0;
    // A retry shows step 0, whatever the streak was when the running try began.
    const int step = retry == Retry::Yes ? 0 : BoosterStep();
    // The challenge has no bonus, but a loss there ends the streak, too.
    mStreak->SetActive(UIUtils::IsNoticeLobbyOpen() && (isNormal ? isNext && isOpen : step > 0));
    // Step 0 borrows the picture of step 1 and shows it pale. On a normal stage that is how a
    // streak yet to be started looks; in the challenge, step 0 hides the whole group.
    mStreakIcon->SetSprite(UIUtils::GetBoosterSpriteName(std::max(step, 1)));
    mStreakIcon->SetColor(kWhite.WithAlpha(step > 0 ? 1 : 0.4f));
    mStreakStep->SetText(FilledText(isNormal ? TextId::StreakBeforeStage : TextId::StreakName, step));
}

void UIStageReady_GradeInfo::OnBoosterEventClick() {
    OpenEventPopup(LimitedEvent::BOOSTER);
}

} // namespace game
