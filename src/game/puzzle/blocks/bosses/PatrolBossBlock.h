#pragma once

#include "game/puzzle/blocks/bosses/BossBlock.h"
#include "game/puzzle/blocks/bosses/Patrol.h"
#include "game/puzzle/board/level/LevelTile.h"

namespace game {

/// A boss of one cell whose move is a step along the way that its level gives it. The block ahead takes its old cell.
/// It waits before anything firm, and never steps without a `PatrolMobTile`. Its omen points where it will go.
class PatrolBossBlock : public BossBlock {
    COMPONENT(PatrolBossBlock, BossBlock);

public:
    /// The far end of its way.
    Cell GoalPoint() const { return mGoalPoint; }

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    int CalcExplodeDamage(Hit hit) override;
    int CheckNextTransition(int step) const override { return mHasTinHat ? step : 0; }
    bool IsStun() const override { return mIsStun; }

protected:
    /// What it does after a step.
    virtual Routine OnMoveCompleted() = 0;
    /// Whether its step into this cell ends the stage. No tap counts during that step.
    virtual bool IsLastStep(Cell) const { return false; }
    virtual Patrol MakePatrol() const { return {GetCell(), mGoalPoint}; }

    void OnLayerWasLoaded() override;
    void ShowOmen() override;

    /// What its level says about it. It lasts as long as the level is open.
    const PatrolMobTile* PatrolTile() const { return mPatrolTile; }
    void PlayMoveState(bool active) const { SetAnimatorBool("Moving", active); }
    /// Shows its triumph, and lets Lumi see it.
    void PlayCompletedState();
    void LoseStage() const;
    /// Of these pieces, the colour blocks and specials that float freely.
    static TileList KeepLooseBlocks(TileList tiles);

private:
    void OnAttack() final;
    Routine MoveToNextTile();
    void PlayStunState(bool active);

    bool mHasTinHat = false; ///< Hits only stun it, until its next step.

    const PatrolMobTile* mPatrolTile = nullptr;
    Cell mGoalPoint;
    Patrol mPatrol;
    bool mIsStun = false;
};

} // namespace game
