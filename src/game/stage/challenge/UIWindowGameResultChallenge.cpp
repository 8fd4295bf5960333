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

UIWindowGameResultNormal::Ways UIWindowGameResultChallenge::WaysOn() const {
    return {.home = true, .next = CachingManager::Instance()->GetChallengeStep() < Settings().maxChallengeStep};
}

/// By its step.
int UIWindowGameResultChallenge::NextStage() const {
    return CachingManager::Instance()->GetStageGrade();
}

} // namespace game
