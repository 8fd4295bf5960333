/*
 * Shows the windows that surround a helper or a skill in a stage, without a stage being set up
 * here. Each function opens one window and then hands it fixed data, and kSamples lists these
 * functions by window name. The three windows that play a skill need their skill set before Play,
 * and they are the ones marked HandsOn.
 */
#include "gallery/WindowSamples.h"
#include "game/stage/skills/UIStageEventBoosterPopup.h"
#include "game/stage/skills/UIStageInputLock.h"
#include "game/stage/skills/UIStageSkillItemBoosterPopup.h"
#include "game/stage/skills/shows/UISkillCastingWindow.h"
#include "game/stage/skills/shows/UISkillDirectingWindow.h"
#include "game/stage/skills/shows/UISkillTargetingWindow.h"
#include "game/stage/spare/UIStageAwardPopup.h"
#include "game/tables/GameTableManager.h"

namespace gallery {
namespace {

using namespace game;

// Both helper ids are template arguments of Aiming, so they must stay compile-time constants.
constexpr int kHammer = 1011;
constexpr int kPocketBomb = 1012;

// Rows of skill_directing.csv.
constexpr int kBreeze = 13;
constexpr int kPinwheel = 14;
constexpr int kWhirl = 15;

// The helper is a template argument so that each instance is a plain function without parameters,
// which a row of the table can name directly.
template <int Helper> void Aiming() {
    Open<UIStageInputLock>()->SetData(*GameTableManager::Instance()->GetSkillWappingTable(Helper));
}

void Casting() {
    auto& window = *Open<UISkillCastingWindow>();
    // The skill comes before Play, which takes no arguments and so relies on what was set.
    window.CreateCastingSkill(kBreeze);
    window.Play();
}

void Directing() {
    auto& window = *Open<UISkillDirectingWindow>();
    window.SetSkillTabel(kPinwheel, {});
    window.Play();
}

void Targeting() {
    auto& window = *Open<UISkillTargetingWindow>();
    // The list holds a single target at the zero position.
    window.SetSkillTabel(kWhirl, 0, std::array{Vec2{}});
    window.Play();
}

void MoreMoves() {
    Open<UIStageSkillItemBoosterPopup>()->Show(nullptr, {.turns = 5});
}

void Streak() {
    Open<UIStageEventBoosterPopup>()->ShowStep(3);
}

void Award() {
    Open<UIStageAwardPopup>()->OpenPopup({});
}

const WindowSamples kSamples("Skills", {
                                           {"UIStageInputLock", "the hammer", BackKey::Closes, Aiming<kHammer>},
                                           {"UIStageInputLock", "the bomb", BackKey::Closes, Aiming<kPocketBomb>},
                                           {"UISkillCastingWindow", "", BackKey::HandsOn, Casting},
                                           {"UISkillDirectingWindow", "", BackKey::HandsOn, Directing},
                                           {"UISkillTargetingWindow", "", BackKey::HandsOn, Targeting},
                                           {"UIStageSkillItemBoosterPopup", "more moves", BackKey::Closes, MoreMoves},
                                           {"UIStageEventBoosterPopup", "", BackKey::Closes, Streak},
                                           {"UIStageAwardPopup", "", BackKey::Closes, Award},
                                       });

} // namespace
} // namespace gallery
