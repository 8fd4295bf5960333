#pragma once

#include "game/frame/FsmState.h"

namespace game {

class Skill;

/// The state in which a skill gets its target. It ends with `SkillUse`, or else at no cost.
class SkillCasting : public FsmState {
public:
    explicit SkillCasting(Skill& skill) : mSkill(skill) {}

protected:
    /// Spends one item, and lets the skill strike.
    void SkillUse();

    Skill& mSkill; ///< Its owner.
};

/// For a skill that finds its own targets: it is used as soon as it is taken up.
class SkillCastingNone final : public SkillCasting {
public:
    using SkillCasting::SkillCasting;
    bool OnEnter() override;
};

} // namespace game
