/*
 * Flies a clone to a block or to a place and creates it on landing. Both OnTrigger overloads pack
 * the landing into a callback, which runs when the flight ends, or at once during the award.
 * PrepareFlight takes a hold on the board and EndFlight releases it, so each way through a
 * callback must reach EndFlight. SetPuzzleBoard has to come before OnTrigger.
 */
#include "game/puzzle/blocks/obstacles/WrappedProjectile.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/blocks/obstacles/Clones.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

DESCRIBE(WrappedProjectile) {
    FIELD(mTrailSoundID);
    FIELD(mTrailEffectID);
    FIELD(mGoalEffectID);
}

void WrappedProjectile::SetPuzzleBoard(PuzzleBoard& board) {
    mPuzzleBoard = board;
}

bool WrappedProjectile::IsAvailable() const {
    return mPuzzleBoard && !mPuzzleBoard->CurrentlyAwarding();
}

GuidedMovement& WrappedProjectile::PrepareFlight() {
    // The last flight has left it turned, and its animator switched off.
    Object().SetRotation(0);
    if (auto* animator = Object().FindBelow<Animator>(Inactive::Skip)) animator->SetEnabled(true);
    mFlying = mPuzzleBoard->Conditions().HoldARC(PBCondiType::Rearranging);
    auto& flight = Object().GetOrAdd<GuidedMovement>();
    flight.SetPuzzleBoard(*mPuzzleBoard);
    return flight;
}

void WrappedProjectile::EndFlight(Outcome outcome) {
    mFlying.Release();
    if (outcome == Outcome::Arrived) PuzzlePoolExtension::ReturnOrDestroy(Object());
}

void WrappedProjectile::OnTrigger(Tile& target, int cloneBlockID) {
    auto land = [this, target = Ref<Tile>(target), round = Ref(mPuzzleBoard->Round()), cloneBlockID](Outcome outcome) {
        bool hasLanded = false;
        if (target && outcome == Outcome::Arrived && IsAvailable()) {
            mPuzzleBoard->PlayTileEffect(mGoalEffectID, {.position = target->GetPosition()});
            hasLanded = CreateCloneTile(*target, cloneBlockID);
        } else if (target) {
            LetGoOfCloneTarget(*target);
        }
        // If the target has gone, didn't take the clone or was never reached, a firm clone is put
        // near the projectile instead, provided that the round goes on and no award has begun.
        if (!hasLanded && round && IsAvailable())
            CreateFirmCloneNear(*mPuzzleBoard, Object().WorldPosition(), cloneBlockID);
        // Last, because it may hand the object back to its pool.
        EndFlight(outcome);
    };
    if (IsAvailable()) PrepareFlight().Move(target, {mTrailEffectID, mTrailSoundID}, std::move(land));
    else land(Outcome::Arrived);
}

void WrappedProjectile::OnTrigger(Vec2 position, int cloneBlockID) {
    auto land = [this, position, cloneBlockID](Outcome outcome) {
        // No block was claimed here, so a flight that is cut short has nothing to let go and
        // brings no clone.
        if (outcome == Outcome::Arrived && IsAvailable()) CreateCloneTile(*mPuzzleBoard, position, cloneBlockID);
        EndFlight(outcome);
    };
    if (IsAvailable()) PrepareFlight().Move(position, {mTrailEffectID, mTrailSoundID}, std::move(land));
    else land(Outcome::Arrived);
}

} // namespace game
