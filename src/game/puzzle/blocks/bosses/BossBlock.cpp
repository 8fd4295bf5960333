/*
 * Gives boss obstacles their countdown, their worsening looks and their way of turning pieces into
 * clones; what an attack does is up to the subclass, in `OnAttack`. `Create` resets the countdown
 * and registers for the board's events. After a move of the player, `OnLevelWasRearranged` counts
 * up and attacks once the row's `intervalTurn` is reached. A hit that the boss takes arrives in
 * `CalcExplodeDamage`, which renews the look and holds the countdown for one move. Attacks that
 * take time queue up through `Act`.
 */
#include "game/puzzle/blocks/bosses/BossBlock.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/Sprite.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "game/puzzle/board/view/Onlookers.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

constexpr float kSecondsToSnap = 0.5f;
constexpr int kMostPooledClones = 10;
// A beaten boss grows: one of a single cell by more, or he would be lost among the others.
constexpr float kGrowth = 1.5f;
constexpr float kGrowthOfSmall = 2;

/// 1 is awake, 2 hurt, 3 dazed.
int LookStepOf(int shield, int maxShield) {
    // Keeps a boss without a shield from dividing by zero.
    if (maxShield < 1) return 1;
    const float percent = static_cast<float>(shield) / static_cast<float>(maxShield) * 100;
    // With a full shield of 3, 2 left is 66.7% and still awake, 1 left is 33.3% and hurt, and 0 is
    // dazed.
    if (percent > 66) return 1;
    return percent > 33 ? 2 : 3;
}

void AllocCloneBlockPool(const PuzzleBoard& board, int cloneBlockID) {
    const RowRef<BlockData> clone = BlockTables::GetBlockData(cloneBlockID);
    if (!clone) return;
    // A quarter of the level's total count, but at most ten: a count of 36 prepares 9 clones, 81
    // prepares 10.
    const int count = std::min(board.CurrentLevel().GetTotalCount() / 4, kMostPooledClones);
    board.Grid().GetTilePools().AddPool(count, clone->resource);
    board.Grid().GetFXPools().AddPoolsOf(*clone);
}

} // namespace

// The full shield and the turn counters aren't described, since `Create` sets them.
DESCRIBE(BossBlock) {
    FIELD(mFigure);
    FIELD(mPicture);
    FIELD(mLooks);
    FIELD(mOmen);
    FIELD(mCloneFx);
}

void BossBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    ObstacleBlock::Create(board, birth);
    // The measure for `LookStepOf`, which compares the shield left with it.
    mMaxShield = birth.shield;
    mAttackHolding = false;
    mAttackTurnCount = 0;
    mCumulativeTurnCount = 0;
    // The hit that finds it without a shield is its last.
    if (ShieldText()) ShieldText()->InitShield(*this, CurrentShield() + 1);
    ShowFigure(true);
    ShowLook();
    // Naming the class skips a subclass's override, which might use state that its own `Create`
    // has yet to set.
    BossBlock::ShowOmen();

    AllocCloneBlockPool(board, TileData().cloneBlockID);
    for (const int effect : {TileData().attackFX, mCloneFx}) board.Grid().GetFXPools().AddPool(effect);
    board.Events().Add<LevelRearrangeEndEvent, &BossBlock::OnLevelWasRearranged>(*this);
    board.Events().Add<LevelLayerLoadedEvent, &BossBlock::OnLayerWasLoaded>(*this);
}

void BossBlock::DoDestroy(Exit exit, Scoring scoring) {
    // Only a boss that was blown up joins the onlookers, in his last look. This comes before the
    // base destroys the tile, while his picture can still tell its position.
    if (exit == Exit::Explosion && !mLooks.empty()) {
        const float growth = IsMultipleSize(TileData()) ? kGrowth : kGrowthOfSmall;
        Board()
            .Object()
            .FindBelow<Onlookers>(Inactive::Include)
            ->Join({mLooks.back(), mPicture->Object().WorldPosition(), growth});
    }
    ObstacleBlock::DoDestroy(exit, scoring);
}

int BossBlock::GetLayerSortingOrder() const {
    // The `game::` is needed: without it the name would find this method, which takes no layer.
    return game::GetLayerSortingOrder(TileLayer::Upper);
}

int BossBlock::CalcExplodeDamage(Hit hit) {
    // A positive result of the base is passed on, and look, number and countdown stay as they are.
    if (const int left = ObstacleBlock::CalcExplodeDamage(hit); left > 0) return left;
    MoveNextTransition(0);
    // One more than the shield, as in `Create`: a shield of 2 reads 3, since the hit after the
    // last shield is the one that beats it.
    if (ShieldText()) ShieldText()->UpdateShield(CurrentShield() + 1);
    HoldAttack();
    return 0;
}

int BossBlock::MoveNextTransition(int) {
    if (IsFinalTransition()) return 0;
    // The step follows from the shield left rather than from the step before, so it may stay the
    // same or skip one. The row's `transitionStep` caps it: with 2, a dazed boss keeps the hurt
    // step.
    SetCurrentTransStep(std::min(LookStepOf(CurrentShield(), mMaxShield), TileData().transitionStep));
    SetTransitionAnimation(CurrentTransStep(), Fx::Shown);
    ShowLook();
    return 0;
}

void BossBlock::ShowLook() {
    const int look = GetCurrentAinmStep() - 1;
    // Steps count from 1 and the list from 0. A step without a picture keeps the one before.
    if (IsInOfRange(mLooks, look)) mPicture->SetSprite(mLooks[look]);
}

bool BossBlock::PlayAnimation(BlockAnimType type, BlockAnchor direction) {
    using enum BlockAnimType;
    if (!Tile::PlayAnimation(type, direction)) return false;
    // The trigger has the enumerator's own name, so renaming one of these three breaks its link to
    // the animator.
    if (type == Idle || type == Attack || type == AttackEnd) SetAnimatorTrigger(EnumName(type));
    if (type == Attack) PlayEffect(TileData().attackFX);
    return true;
}

void BossBlock::SetAnimatorBool(std::string_view name, bool value) const {
    if (Animator* animator = GetAnimator()) animator->SetBool(name, value);
}

void BossBlock::SetAnimatorTrigger(std::string_view name) const {
    if (Animator* animator = GetAnimator()) animator->SetTrigger(name);
}

void BossBlock::OnLevelWasRearranged(Mover mover) {
    if (mover != Mover::Player || !IsAvailable() || !IsInCurrentPhase() || Board().IsStageEnd()) return;
    if (HasAttackedInThisTurn()) return;
    // A held move clears the hold and, as `&&` stops there, isn't counted. With an interval of 3
    // the attack comes on the third move; if the boss is hit during the second, that one is
    // skipped and the attack comes on the fourth.
    if (!std::exchange(mAttackHolding, false) && ++mCumulativeTurnCount >= TileData().intervalTurn) {
        // Noted before `OnAttack`, so that another rearrangement in the same turn neither counts
        // nor attacks again.
        mAttackTurnCount = Board().CurrentTurnCount();
        mCumulativeTurnCount = 0;
        OnAttack();
    }
    ShowOmen();
}

bool BossBlock::HasAttackedInThisTurn() const {
    return mAttackTurnCount == Board().CurrentTurnCount();
}

void BossBlock::HoldAttack() {
    // A flag and not a count: several hits in one move delay the attack by a single move.
    mAttackHolding = true;
    ShowOmen();
}

int BossBlock::MovesUntilAttack() const {
    // With an interval of 3 and 2 moves counted, 1 is left; a hold makes it 2, and the omen goes
    // out again.
    return std::max(1, TileData().intervalTurn - mCumulativeTurnCount) + (mAttackHolding ? 1 : 0);
}

void BossBlock::ShowOmen() {
    const bool isNext = MovesUntilAttack() == 1;
    mOmen->SetActive(isNext);
    SetAnimatorBool("Ready", isNext);
}

void BossBlock::Act(Routine action) {
    // Each move gets the handle of the one before it, which makes a chain: they run one after
    // another in the order of the calls.
    mAction = StartRoutine(Perform(mAction, std::move(action)));
}

Routine BossBlock::Perform(RoutineHandle former, Routine action) {
    // Taken before the wait and kept until the coroutine ends, so `Acting` covers both the waiting
    // and the move. The parameters are passed by value because the coroutine outlives the call to
    // `Act`.
    const ConditionHold acting = Board().Conditions().HoldARC(PBCondiType::Acting);
    co_await former;
    co_await std::move(action);
}

bool BossBlock::IsUnclaimed(const Tile& tile) {
    // Subclasses can use this to pick targets; a piece that is about to go or is locked would be
    // lost to something else.
    if (!tile.IsAvailable() || !tile.IsInCurrentPhase() || tile.IsGenExplode()) return false;
    return !tile.HasFlag(TileFlags::Freezen) && !tile.HasFlag(TileFlags::Matching) &&
           !tile.HasFlag(TileFlags::ExplodeLocked);
}

bool BossBlock::IsCloneConcrete() const {
    const RowRef<BlockData> clone = BlockTables::GetBlockData(TileData().cloneBlockID);
    // A row with `moveCheck` 0 makes a firm clone. Without a row the answer is no.
    return clone && clone->moveCheck == 0;
}

bool BossBlock::CreateCloneTile(Ref<Tile> target) {
    // Each `false` here is returned before the target is destroyed, so a failed attempt doesn't
    // cost the board a piece.
    if (!GetAvailableTile(target)) return false;
    PuzzleTileGrid& grid = Board().Grid();
    const Vec2 position = target->GetPosition();
    const Cell cell = grid.NearestCell(position);
    const bool isConcrete = IsCloneConcrete();
    if (isConcrete && !IsConcretableCoord(Board(), cell)) return false;

    // A firm clone belongs in the middle of its cell, a loose one exactly where the target lies.
    const Vec2 home = isConcrete ? grid.GetTilePos(cell) : position;
    const Ref<Tile> clone = grid.CreateTileFromIndex(home, TileData().cloneBlockID, 0, Fx::Shown);
    if (!clone) return false;
    if (isConcrete) {
        grid.SetTile(*clone, cell, Coord::Update);
        // The offset starts the clone where the target was: a target at (10, 4) with its cell at
        // (8, 5) gives (2, -1), which shrinks to nothing within half a second.
        clone->GlideHome(position - home, kSecondsToSnap);
    }
    ShowCloneEffect(*clone);
    // Last, once the clone is in place, and unscored, as the player didn't clear this piece.
    Board().DestroyTile(target, Scoring::Unscored);
    return true;
}

void BossBlock::ShowCloneEffect(const Tile& clone) const {
    Board().PlayTileEffect(mCloneFx, {.position = clone.GetPosition()});
}

} // namespace game
