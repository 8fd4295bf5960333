#include "game/stage/challenge/UIWindowGameResultChallenge.h"

#include "engine/core/Describe.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

DESCRIBE(UIWindowGameResultChallenge) {}

std::string UIWindowGameResultChallenge::Title() const {
    return FilledText(TextId::ChallengeStep, CachingManager::Instance()->GetStageGrade());
}

/// After the week's end there is no next stage.
UIWindowGameResultNormal::Ways UIWindowGameResultChallenge::WaysOn() const {
    const CachingManager& save = *CachingManager::Instance();
    const bool goesOn = save.ChallengeState() == WeekState::GoesOn;
    return {.home = true, .next = goesOn && save.GetChallengeStep() < Settings().maxChallengeStep};
}

/// By its step.
int UIWindowGameResultChallenge::NextStage() const {
    return CachingManager::Instance()->GetStageGrade();
}

} // namespace game
