/*
 * Runs the life of a pooled piece, from Create to its return to the pool. Destroy and Reset are
 * the two ways out: the first sends the event, the score and the flight to the goal, the second
 * does none of these, and both end in LeavePlay. The flags and mIsLeaving are shared by them so
 * that one life ends only once.
 */
#include "game/puzzle/board/tiles/Tile.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "game/assets/pools/PooledObject.h"
#include "game/frame/LookExtensions.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {

DESCRIBE(Tile) {
    FIELD(mSquashPivot).Optional();
}

PuzzleBoard& Tile::Board() const {
    return *mBoard;
}

Animator* Tile::GetAnimator() const {
    return mAnimator.Get();
}

TileTextRenderer* Tile::ShieldText() const {
    return mShieldText.Get();
}

void Tile::Create(PuzzleBoard& board, const TileBirth& birth) {
    // Only the first life has no board yet. The parts found here stay with the object, so later
    // lives skip the search.
    if (!mBoard) {
        mAnimator = Object().FindBelow<Animator>(Inactive::Skip);
        mShieldText = Object().FindBelow<TileTextRenderer>(Inactive::Include);
        mCollider = Object().Find<Collider>();
    }
    mBoard = board;
    // Flags are cleared before SetBlockData, which sets Destructable, and Visible is set before
    // SetBoosterHighlight, which ignores hidden pieces.
    mFlags = 0;
    AddFlag(TileFlags::Spawned);
    AddFlag(TileFlags::Visible);
    mCell = birth.cell;
    mLayer = birth.layer;
    mShield = birth.shield;
    mExplodedTurn = -1;
    mBoosterDamageEffect = 0;
    mIsLeaving = false;
    mLanding = {};
    mMatchedPosition.reset();

    // The row has to be in place first, since SetSprites and SetRigidBody read it.
    SetBlockData(birth.blockID);
    SetPosition(birth.position, Coord::Keep);
    if (mSquashPivot) mSquashPivot->SetScale(1);
    SetSprites();
    // An earlier life may have ended while the piece was Freezen, with its collider off.
    SetEnableCollider(true);
    SetRigidBody();
    // This gives the pictures the order and sorting layer of a piece at rest, undoing what the
    // last life left.
    SetBoosterHighlight(false);
    if (mShieldText) mShieldText->InitShield(*this, mShield);
    // So that neighbours don't idle in step.
    SetTimeForCurrentClip(mAnimator, Chance::Get().Looks().Range(0.0f, 1.0f));
    if (IsInTheWay()) board.Grid().NoteFixedPiecesChanged();
}

void Tile::SetBlockData(int blockID) {
    mData = BlockTables::GetBlockData(blockID);
    if (mData->destructCheck == 1) AddFlag(TileFlags::Destructable);
    else RemoveFlag(TileFlags::Destructable);
}

void Tile::Destroy(Exit exit, Scoring scoring) {
    // The mark is set before any work, so a listener that calls Destroy again during the event
    // changes nothing.
    if (!IsDestroyed() && !std::exchange(mIsLeaving, true)) DoDestroy(exit, scoring);
}

void Tile::DoDestroy(Exit exit, Scoring scoring) {
    // Listeners may end this life, so the reference is tested before any member is touched again.
    const Ref<Tile> self = this;
    Board().Events().Invoke<DestroyTileEvent>(self);
    if (!self) return; // A listener has closed the level.

    if (scoring == Scoring::Scored && GetBlockType() != BlockType::Normal) {
        UIEvent::SendStageScore(GetScore(), GetPosition(), mData->scoreColor);
    }
    if (exit == Exit::Explosion) ShowCollectFX();
    // The grid lets go of the piece while it is still whole; LeavePlay then clears its flags and
    // gives the object away.
    Board().Grid().RemoveTile(*this);
    LeavePlay();
}

// This also resets a piece that has only switched itself off.
void Tile::Reset() {
    if (!HasFlag(TileFlags::Spawned)) return;
    // With the mark set, a Destroy called during the reset does nothing.
    mIsLeaving = true;
    DoReset();
}

void Tile::DoReset() {
    LeavePlay();
}

void Tile::LeavePlay() {
    RemoveEffects();
    KillMoveSequence();
    mGlide.Kill(Completion::Run);
    ExplodeUnlocked();
    // The flags go only after ExplodeUnlocked, whose overrides may still read them, and the object
    // goes to the pool last, as it may be reused or destroyed from then on.
    mFlags = 0;
    PuzzlePoolExtension::ReturnOrDestroy(Object());
}

void Tile::OnDeactivated() {
    // The board is null if the object is switched off before its first Create. A piece with a body
    // was never a fixed obstacle, so the grid need not hear of it.
    if (mBoard && !RigBody()) mBoard->Grid().NoteFixedPiecesChanged();
}

void Tile::ReportDestroyed() const {
    // Blocks that go while the board is awarding are not reported.
    if (!Board().CurrentlyAwarding()) Board().CurrentWorld().OnBlockDestroyed(BlockID());
}

} // namespace game
