#pragma once

#include "game/puzzle/blocks/bosses/PatrolBossBlock.h"

namespace game {

/// The ghost: it comes down its column to a line across the board. There it leaps at Lumi, and the stage is lost.
class OssikGhouloBlock : public PatrolBossBlock {
    COMPONENT(OssikGhouloBlock, PatrolBossBlock);

public:
    bool IsCheckGoal() const { return IsLastStep(GetCell()); }
    /// No firm piece may be made on the rest of its way.
    bool IsApproveConcrete(Cell cell) const override;

protected:
    Routine OnMoveCompleted() override;
    /// The template of its line.
    virtual std::string_view GetIconResName() const { return "blast_ossik_goalline"; }
    virtual void PlayGoalState();

private:
    Patrol MakePatrol() const override;
    bool IsLastStep(Cell cell) const override { return cell.y >= GoalPoint().y; }
    void OnLayerWasLoaded() override;
    void DoDestroy(Exit exit, Scoring scoring) override;
    void DoReset() override;

    Ref<SceneObject> mGoalIconObject;
};

} // namespace game
