/*
 * Step 0 switches the stage to the action boost mode; closing or deactivation, whichever comes
 * first, releases it.
 */
#include "game/stage/tutorials/TutorialInGame.h"

#include "engine/core/Describe.h"
#include "game/stage/PuzzleStageManager.h"

namespace game {

DESCRIBE(TutorialInGame) {}

void TutorialInGame::PreRunNextStepAction(int position) {
    if (position != 0) return;
    mAtBoxEnd = AtBoxEnd::NextStep;
    mBlocksInput = true;
    PuzzleStageManager::Instance()->OnChangedBoostMode(BoosterModeType::ActionMode);
}

void TutorialInGame::ReleaseStage() {
    // The flag is cleared by the test itself, so Close followed by OnDeactivated releases the
    // stage only once.
    if (std::exchange(mBlocksInput, false) && PuzzleStageManager::IsInstance())
        PuzzleStageManager::Instance()->ReleaseFromLesson();
}

void TutorialInGame::Close() {
    ReleaseStage();
    TutorialStepBase::Close();
}

void TutorialInGame::OnDeactivated() {
    ReleaseStage();
    TutorialStepBase::OnDeactivated();
}

} // namespace game
