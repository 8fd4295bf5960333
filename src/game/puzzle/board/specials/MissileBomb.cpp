/*
 * Runs a missile from lighting up to impact. The routine `Explode` has the base class collect the
 * blast, during which `AddBlast` fixes the target in `mGuidedExplodeBlock`. The same field then
 * steers the flight and places the explosion effect. What the blast lists is locked after the
 * aiming pause, and the routine ends only when the flight is over.
 */
#include "game/puzzle/board/specials/MissileBomb.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/MissionBlockGuide.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/movers/GuidedMovement.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {
namespace {

constexpr float kAimSeconds = 0.15f;
constexpr int kSearches = 5;
constexpr GuidedMovement::Trail kTrail{.fx = FxPools::MissileTrailFx, .sound = 10282};
/// Just above what is highlighted.
constexpr int kLockedLift = kHighlightLift + 1;

} // namespace

DESCRIBE(MissileBomb) {
    FIELD(mFlight);
}

void MissileBomb::Create(PuzzleBoard& board, const TileBirth& birth) {
    mGuidedExplodeBlock = nullptr;
    ResetPose();
    SpecialBlock::Create(board, birth);
}

// Runs at birth, on unlocking and before the explosion, so that no rotation, scale or disabled
// animator carries over.
void MissileBomb::ResetPose() {
    if (Animator* animator = GetAnimator()) animator->SetEnabled(true);
    Object().SetRotation(0);
    Object().SetScale(1);
}

TileList MissileBomb::Foresee() const {
    return MissionBlockGuide(Board()).FoundTargetBlock(1);
}

Ref<Tile> MissileBomb::FindTargetBlock() const {
    const TileList targets = Foresee();
    return targets.empty() ? nullptr : targets.front();
}

void MissileBomb::AddBlast(TileList& reached) {
    mGuidedExplodeBlock = nullptr;
    // Asks again while no target turns up, five times at most; the first find ends the search.
    for (int search = 0; search < kSearches && !mGuidedExplodeBlock; ++search) mGuidedExplodeBlock = FindTargetBlock();
    AddIfNotContains(reached, mGuidedExplodeBlock);
    reached.emplace_back(*this);
}

Routine MissileBomb::Explode(Cause cause, TileList* reached) {
    PlayExplosionReady();
    PlayExplosionDelay();
    const TileList blast = Explode(cause);
    ExplodeLocked();
    // The pause scales with the chain's pace: at 0.5 it lasts 0.075 s.
    co_await Seconds(kAimSeconds * Board().ChainPace());

    // The target was chosen before the pause and may be gone by now, in which case no flight
    // starts.
    if (!IsBlockDestroyed(mGuidedExplodeBlock)) TakeOff(*mGuidedExplodeBlock);
    Lock(blast, *reached);
    co_await While([this] { return mFlight->IsUnderway(); });
}

void MissileBomb::TakeOff(Tile& target) {
    SceneObject* sights =
        Board().PlayTileEffect(FxPools::BlockExplosionLocked, {.position = target.GetPosition(), .autoKill = false});
    if (sights) AttachMatchEffect(*sights);
    mFlight->SetPuzzleBoard(Board());
    mFlight->Move(target.GetPosition(), kTrail);
}

void MissileBomb::ExplodeLocked() {
    if (HasFlag(TileFlags::ExplodeLocked)) return;
    AddFlag(TileFlags::ExplodeLocked);
    SetSorting(GetLayerSortingOrder() + kLockedLift);
}

void MissileBomb::ExplodeUnlocked() {
    ResetPose();
    SpecialBlock::ExplodeUnlocked();
}

void MissileBomb::PlayExplosion() {
    ResetPose();
    RemoveEffects();
    SpecialBlock::PlayExplosion();
}

void MissileBomb::ShowExplosionFx() {
    if (HasFlag(TileFlags::ExplodePlayEffect)) return;
    AddFlag(TileFlags::ExplodePlayEffect);
    if (!Board().CurrentlyAwardingSkiped()) PuzzleCamera::DOBombExplosionShake(GetBlockSubType(), 0);
    // Shows the blast at the target while that still exists, else where the missile is.
    const Vec2 place = mGuidedExplodeBlock ? mGuidedExplodeBlock->GetPosition() : GetPosition();
    Board().PlayTileEffect(GetExplodeFX(TileData(), ExplodeStep::Explosion), {.parent = &Object(), .position = place});
}

} // namespace game
