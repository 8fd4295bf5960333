/*
 * Names the reason for the loss in the title and offers a retry. Below it stands a tip on the
 * block that ended the stage, or the kind word if there is no tip.
 */
#include "game/stage/popups/UIMissionFailedPopup.h"

#include "engine/core/Describe.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/popups/UICannotContinueTip.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

TextId WhyItWasLost(const PuzzleStageManager& stage) {
    // With some of the limit left, moves or time were not the cause, so the title stays general.
    // The test for a stage also guards the access below.
    if (!stage.CurrentStage() || stage.CurrentLimit() > 0) return TextId::OhDear;
    return stage.CurrentStage()->limitType == LimitType::Time ? TextId::OutOfTime : TextId::OutOfMoves;
}

} // namespace

DESCRIBE(UIMissionFailedPopup) {
    FIELD(mTitle);
    FIELD(mKindWord);
    FIELD(mCannotContinueTip);
    OPERATION(OnStageRestart);
}

void UIMissionFailedPopup::OpenPopup(int killBossId) {
    SetText(mTitle, TextTables::GetText(WhyItWasLost(*PuzzleStageManager::Instance())));
    const bool hasTip = mCannotContinueTip->ShowFor(killBossId);
    mKindWord->SetActive(!hasTip);
}

void UIMissionFailedPopup::OnStageRestart() {
    OpenFailResultPopup(AfterLoss::Retry);
}

} // namespace game
