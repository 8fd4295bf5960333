#pragma once

#include "engine/core/Routine.h"
#include "engine/motion/Timers.h"
#include "game/frame/FsmState.h"
#include "game/puzzle/board/boosters/Booster.h"

namespace game {

class Skill;

/// The state in which a skill strikes. Up to three windows of shows/ play meanwhile, as its row of
/// skill_directinggroup.csv says. The board takes no taps, and no clock runs, until the board has been refilled.
class SkillAction : public FsmState {
public:
    explicit SkillAction(Skill& skill) : mSkill(skill) {}

    bool OnEnter() override;
    bool OnExit() override;

protected:
    /// Before the show: works out what the skill is aimed at.
    virtual void InitOperationData(PuzzleBoard& board) = 0;
    /// In the show: settles which pieces are hit, and answers them. Each of them is to show `damageEffect`.
    virtual TileList PrepareHit(PuzzleBoard& board, int damageEffect) = 0;
    virtual void Hit(PuzzleBoard& board, Booster::Callback whenRefilled) = 0;

    Skill& mSkill; ///< Its owner.

private:
    Routine Strike(Ref<PuzzleBoard> board);
    void LightUp(TileList tiles);
    void End();

    TileList mLitTiles; ///< They stand before the dusk that a show may have as its background.
    RoutineOwner mRoutines;
    Lifetime mStrike; ///< Renewed at each exit, so that the board's late report ends no later use.
};

} // namespace game
