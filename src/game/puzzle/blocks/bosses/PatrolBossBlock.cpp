/*
 * Runs the turn that all patrolling bosses share. `OnAttack` ends a stun and starts
 * `MoveToNextTile`, which asks the patrol for the next cell, moves the piece, turns the omen and
 * then awaits the derived boss's `OnMoveCompleted`.
 */
#include "game/puzzle/blocks/bosses/PatrolBossBlock.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/Placement.h"

namespace game {
namespace {

constexpr float kStepSeconds = 0.5f;
constexpr float kSecondsUntilLoss = 0.1f;

} // namespace

DESCRIBE(PatrolBossBlock) {
    FIELD(mHasTinHat);
}

void PatrolBossBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    BossBlock::Create(board, birth);
    const Level& level = board.CurrentLevel();
    mPatrolTile = dynamic_cast<const PatrolMobTile*>(level.GetTile(LayerType(), GetCoord()));
    mGoalPoint = mPatrolTile ? level.GetCoordToXY(mPatrolTile->goalAnchor).value_or(GetCell()) : GetCell();
    // Must follow the goal, since a patrol is made from `GetCell()` and `GoalPoint()`; `ShowOmen`
    // in turn needs the finished patrol.
    mPatrol = MakePatrol();
    mIsStun = false;
    ShowOmen();
}

void PatrolBossBlock::OnLayerWasLoaded() {
    PlayAnimation(BlockAnimType::Spawn);
}

int PatrolBossBlock::CalcExplodeDamage(Hit hit) {
    if (!mHasTinHat) return BossBlock::CalcExplodeDamage(hit);
    HoldAttack();
    OnDamage(BlockAnchor::Center);
    PlayStunState(true);
    return 0;
}

void PatrolBossBlock::PlayStunState(bool active) {
    mIsStun = active;
    SetAnimatorBool("Stun", active);
}

void PatrolBossBlock::ShowOmen() {
    BossBlock::ShowOmen();
    // Looks ahead on a copy, because `NextStep` may turn the patrol round.
    const Cell next = Patrol(mPatrol).NextStep(GetCell());
    const Vec2 way = Board().Grid().GetTilePos(next) - Board().Grid().GetTilePos(GetCell());
    // A step towards positive x gives 0 degrees, one towards positive y gives 90. If the way is a
    // single cell, both differences are 0 and so is the angle.
    Omen().SetRotation(ToDegrees(std::atan2(way.y, way.x)));
}

void PatrolBossBlock::OnAttack() {
    if (!mPatrolTile) return;
    PlayStunState(false);
    Act(MoveToNextTile());
}

Routine PatrolBossBlock::MoveToNextTile() {
    if (Board().IsStageEnd()) co_return;
    const Cell next = mPatrol.NextStep(GetCell());
    // Waiting doesn't upset the patrol: even if `NextStep` has just turned it round, it answers
    // the same cell at the next attack.
    if (IsConcreteTile(Board(), next)) co_return;

    // Declared outside the `if`, so that the hold lasts through the awaited step.
    ConditionHold noTaps;
    if (IsLastStep(next)) noTaps = Board().Conditions().HoldARC(PBCondiType::TileSwapping);
    PlayMoveState(true);
    co_await Board().Grid().MoveFirmPiece(*this, next, kStepSeconds).With(Ease::QuadInOut);
    PlayMoveState(false);
    noTaps.Release();
    // Only after the move, as the omen is worked out from the cell where the boss now stands.
    ShowOmen();
    co_await OnMoveCompleted();
}

void PatrolBossBlock::PlayCompletedState() {
    SetAnimatorBool("Completed", true);
    UIEvent::Invoke<EventStageFailAction>({this});
}

void PatrolBossBlock::LoseStage() const {
    Board().CurrentPuzzleStage().LoseGame(kSecondsUntilLoss, BlockID());
}

TileList PatrolBossBlock::KeepLooseBlocks(TileList tiles) {
    std::erase_if(tiles, [](Ref<Tile> tile) {
        const bool isBlock = tile->GetBlockType() == BlockType::Normal || tile->GetBlockType() == BlockType::Special;
        return !isBlock || !tile->IsMoveable() || !IsUnclaimed(*tile);
    });
    return tiles;
}

} // namespace game
