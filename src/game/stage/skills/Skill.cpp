/*
 * Runs one skill as a small state machine: None, Casting, Action. The skill's table row decides
 * which casting and action objects are built, and ChangeState passes control between them. The
 * states themselves call ChangeState to move on or to end.
 */
#include "game/stage/skills/Skill.h"

#include "game/stage/skills/SkillActionBomb.h"
#include "game/stage/skills/SkillActionDestroy.h"
#include "game/stage/skills/SkillCastingByTap.h"
#include "game/stage/skills/SkillManager.h"

namespace game {
namespace {

std::unique_ptr<SkillCasting> MakeCasting(Skill& skill) {
    switch (skill.Row().table->targetMainType) {
    case SkillTargetType::InputId: return std::make_unique<SkillCastingInputBlockIndex>(skill);
    case SkillTargetType::InputLoc: return std::make_unique<SkillCastingInputPosition>(skill);
    default: return std::make_unique<SkillCastingNone>(skill);
    }
}

std::unique_ptr<SkillAction> MakeAction(Skill& skill) {
    switch (skill.Row().table->action) {
    case SkillActionType::Destroy: return std::make_unique<SkillActionDestroy>(skill);
    case SkillActionType::Bomb: return std::make_unique<SkillActionBomb>(skill);
    // Without an action object, HasAction is false and the skill can't strike.
    default: return nullptr;
    }
}

} // namespace

// The row must be in place before the states are made, since both factories read it through Row.
// The members are initialised in the order of their declaration, so that order matters.
Skill::Skill(int skillIndex, RowRef<SkillWappingTable> row)
    : mSkillIndex(skillIndex),
      mWappingTable(std::move(row)),
      mCastingState(MakeCasting(*this)),
      mActionState(MakeAction(*this)) {}

// Defined here because unique_ptr needs the complete state types to delete them.
Skill::~Skill() = default;

void Skill::ChangeState(SkillState state) {
    if (state == mCurrentState) return;
    FsmState* left = CurState();
    // The new state is set before either hook runs, so a ChangeState called from a hook starts
    // from it. OnEnter may already have moved on when it returns, so nothing that relies on
    // `state` may follow it.
    mCurrentState = state;
    if (left) left->OnExit();
    if (FsmState* entered = CurState()) entered->OnEnter();
    else SkillManager::Instance()->ClearInputData();
}

FsmState* Skill::CurState() const {
    switch (mCurrentState) {
    case SkillState::Casting: return mCastingState.get();
    case SkillState::Action: return mActionState.get();
    default: return nullptr;
    }
}

} // namespace game
