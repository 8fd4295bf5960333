#pragma once

#include "engine/core/Routine.h"
#include "engine/motion/Timers.h"
#include "game/frame/UIEventData.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "game/stage/skills/SkillCasting.h"

namespace game {

class UIStageInputLock;

/// The player aims the skill behind `UIStageInputLock`: a tap shows what it would hit, a tap on the same target uses
/// it, and a tap on another aims anew.
class SkillCastingByTap : public SkillCasting, public SkillCastingInput {
public:
    using SkillCasting::SkillCasting;

    bool OnEnter() override;
    bool OnExit() override;

    double InputStartTime() const override { return mInputStartTime; }
    bool InputAvaliave(const Tile& tile) const override;
    TileList GetExplosionList() const override;
    void OnInput(Tile& tile) override;
    void OnInput(Vec2 worldPosition) override;

private:
    void Aim(const EventSkillData& target);
    void Confirm();
    Routine UseWhenNoPieceActs();
    void SkillCancel();

    Ref<UIStageInputLock> mInputLock;
    double mInputStartTime = 0;
    RoutineOwner mConfirming;
    Lifetime mAiming; ///< Renewed at each exit, so that a late cancel finds nothing to cancel.
};

class SkillCastingInputBlockIndex final : public SkillCastingByTap {
public:
    using SkillCastingByTap::SkillCastingByTap;
    bool WantsPosition() const override { return false; }
};

class SkillCastingInputPosition final : public SkillCastingByTap {
public:
    using SkillCastingByTap::SkillCastingByTap;
    bool WantsPosition() const override { return true; }
};

} // namespace game
