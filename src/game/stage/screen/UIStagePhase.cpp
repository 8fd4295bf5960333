/*
 * Lays out the track of phases and moves its marks along it. `InitPhase` must come first, as it
 * sets the count that `SetCurrentPhase` checks against.
 */
#include "game/stage/screen/UIStagePhase.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(UIPhase) {
    FIELD(mCompletMark);
    FIELD(mCurrentMark);
    FIELD(mNextBar);
}

DESCRIBE(UIStagePhase) {
    FIELD(mTrack);
    FIELD(mPhaseGroup);
    FIELD(mCurrentPhaseFx);
}

void UIStagePhase::InitPhase(int count) {
    // A count of 1 becomes 0, which hides every stop and makes `SetCurrentPhase(1)` return at
    // once.
    mPhaseCount = count > 1 ? count : 0;
    const int stops = std::min(mPhaseCount, static_cast<int>(mPhaseGroup.size()));
    for (int i = 0; i < std::ssize(mPhaseGroup); ++i) {
        const UIPhase& phase = *mPhaseGroup[i];
        phase.Object().SetActive(i < stops);
        // Bars stand between stops: with 3 stops, the first two have one and the third doesn't.
        phase.mNextBar->SetActive(i + 1 < stops);
        phase.mCompletMark->SetActive(false);
        phase.mCurrentMark->SetActive(false);
    }
    mCurrentPhaseFx->SetActive(false);
    mTrack->Reposition();
}

void UIStagePhase::SetCurrentPhase(int phaseNum) {
    if (phaseNum > mPhaseCount) return;
    mCurrentPhaseFx->SetActive(false);
    // There may be more phases than stops. With 7 phases on 5 stops, phase 6 marks all five as
    // complete and leaves the effect off.
    for (int number = 1; number <= std::ssize(mPhaseGroup); ++number) {
        const UIPhase& phase = *mPhaseGroup[number - 1];
        phase.mCompletMark->SetActive(number < phaseNum);
        phase.mCurrentMark->SetActive(number == phaseNum);
        if (number != phaseNum) continue;
        mCurrentPhaseFx->SetWorldPosition(phase.mCurrentMark->WorldPosition());
        mCurrentPhaseFx->SetActive(true);
    }
}

} // namespace game
