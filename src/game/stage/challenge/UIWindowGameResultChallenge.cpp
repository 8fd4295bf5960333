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

/// After the week's end there is no next stage, and this one has earned no trophies.
UIWindowGameResultNormal::Ways UIWindowGameResultChallenge::WaysOn() const {
    const CachingManager& save = *CachingManager::Instance();
    const WeekState week = save.ChallengeState();
    return {.home = true,
            .next = week == WeekState::GoesOn && save.GetChallengeStep() < Settings().maxChallengeStep,
            .praise = week == WeekState::Over ? Praise::AfterWeek : Praise::ForStage};
}

/// By its step.
int UIWindowGameResultChallenge::NextStage() const {
    return CachingManager::Instance()->GetStageGrade();
}

} // namespace game
