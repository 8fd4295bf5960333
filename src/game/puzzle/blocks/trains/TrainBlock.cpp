/*
 * Moves a train along its level's rail, one cell at a time. After a rearrangement the handler asks
 * the subclass for a number of steps and starts Drive, which clears the next cell, turns the train
 * and slides it on. At the station the train is scored and destroyed; if it stops earlier it stays
 * on the rail. Either way the board's gravity starts once no train is moving. The train's place on
 * the rail is looked up from its coordinate each time, not stored.
 */
#include "game/puzzle/blocks/trains/TrainBlock.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SoundManager.h"
#include "game/assets/SpriteExtensions.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {
namespace {

constexpr float kSecondsPerCell = 0.45f;
constexpr int kChuffSound = 10309;
constexpr int kArrivalSound = 10310;

/// Whether a train may drive into the cell in which this piece lies.
bool IsMoveableBlock(const Tile* tile) {
    if (!tile) return true;
    // Obstacles bar the way even if they can be destroyed. Another unmovable piece lets the train
    // in if its cover is a transfer or a station.
    if (dynamic_cast<const ObstacleBlock*>(tile) || !tile->HasFlag(TileFlags::Destructable)) return false;
    if (tile->IsMoveable()) return true;
    const Tile* cover = tile->GetExistUpperTile();
    const BlockSubType over = cover ? cover->GetBlockSubType() : BlockSubType::None;
    return over == BlockSubType::TrainTransfer || over == BlockSubType::TrainStationE;
}

std::string_view SpriteSuffix(BlockAnchor facing) {
    if (facing == BlockAnchor::Left || facing == BlockAnchor::Right) return "_h";
    return facing == BlockAnchor::Top ? "_vt" : "_vb";
}

/// The entry of a row's `damageFX` for a train that faces this way.
int DamageStep(BlockAnchor facing) {
    switch (facing) {
    case BlockAnchor::Right: return 1;
    case BlockAnchor::Top: return 2;
    case BlockAnchor::Bottom: return 3;
    default: return 0;
    }
}

/// The last train to stop ends the turn for all.
void ApplyGravityAfterTrains(PuzzleBoard& board) {
    const bool isAnyMoving = std::ranges::any_of(board.Grid().CenterLayer(), [](Ref<Tile> tile) {
        return dynamic_cast<TrainBlock*>(GetAvailableTile(tile)) && tile->IsMoving();
    });
    if (!isAnyMoving) board.StartApplyGravityWaitAsync();
}

} // namespace

DESCRIBE(TrainBlock) {}

void TrainBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    ObstacleBlock::Create(board, birth);
    SetMoving(false);
    // At the rail's start it looks at the player until it first moves.
    const std::optional<Cell> ahead = GetCoordToWaypoint() > 0 ? NextWaypoint() : std::nullopt;
    // Off the rail the place is empty, which compares as less than 0, so such a train takes the
    // same direction as one at the start.
    SetDirection(GetDirection(GetCell(), ahead.value_or(GetCell())));
    board.Events().Add<LevelRearrangePostEvent, &TrainBlock::OnLevelPostRearranged>(*this);
}

std::span<const int> TrainBlock::RailWaypoints() const {
    const std::vector<int>* rail = Board().CurrentLevel().GetRailGroup(GroupID());
    // Without a rail the span is empty, so the lookups below find no place and the train stays
    // put.
    return rail ? *rail : std::span<const int>();
}

std::optional<int> TrainBlock::GetCoordToWaypoint() const {
    const std::span<const int> rail = RailWaypoints();
    // The first match wins, so a rail has to name each cell once for the train to get past it.
    const auto found = std::ranges::find(rail, GetCoord());
    return found == rail.end() ? std::nullopt : std::optional(static_cast<int>(found - rail.begin()));
}

std::optional<Cell> TrainBlock::GetWaypoint(int index) const {
    const std::span<const int> rail = RailWaypoints();
    // Any index may be asked for: on a rail of 4 cells, the one after place 3 is empty, which
    // marks the last stop.
    return index >= 0 && index < std::ssize(rail) ? std::optional(Board().Grid().CellOf(rail[index])) : std::nullopt;
}

std::optional<Cell> TrainBlock::NextWaypoint() const {
    const std::optional<int> place = GetCoordToWaypoint();
    return place ? GetWaypoint(*place + 1) : std::nullopt;
}

bool TrainBlock::IsArrivedStation() const {
    return GetCoordToWaypoint() && !NextWaypoint();
}

bool TrainBlock::IsMoveableNextRail() const {
    const std::optional<Cell> next = NextWaypoint();
    return next && IsMoveableBlock(Board().Grid().FindLyingIn(TileLayer::Center, *next));
}

void TrainBlock::SetDirection(BlockAnchor direction) {
    mTrainDir = direction;
    SpriteRenderer* picture = MainSprite();
    if (!picture) return;
    picture->SetFlip(direction == BlockAnchor::Right ? Flip::Horizontal : Flip::None);
    SetBlockSprite(*picture, fmt::format("{}{}", TileData().resource, SpriteSuffix(direction)));
}

int TrainBlock::CalcExplodeDamage(Hit) {
    NotifyExplodeLayer();
    OnDamage(mTrainDir);
    // Reports no damage; what a hit is worth in steps is left to the subclasses.
    return 0;
}

void TrainBlock::OnDamage(BlockAnchor direction) {
    PlayEffect(GetDamageFX(TileData(), DamageStep(direction)));
    PlayAnimation(BlockAnimType::Damage, direction);
}

void TrainBlock::OnLevelPostRearranged() {
    // A moving train leaves before the count is taken, so hits earned on the way stay for Drive to
    // fetch.
    if (!IsAvailable() || mIsMoving) return;
    const int steps = TakeMoveCount();
    // The count has been taken by now, so moves earned while the way is blocked aren't saved up.
    if (steps > 0 && IsMoveableNextRail()) StartRoutine(Drive(steps));
}

// The player may tap meanwhile, so each cell is judged only when the train sets off for it.
Routine TrainBlock::Drive(int steps) {
    PuzzleBoard& board = Board();
    const Ref<Tile> self = this;
    const ConditionHold rearranging = board.Conditions().HoldARC(PBCondiType::Rearranging);
    SetMoving(true);
    while (steps > 0) {
        // A group that merges has claimed a cell for its special block.
        co_await While([&board] { return board.HasPBCondition(PBCondiType::MatchDetected); });
        if (!IsMoveableNextRail()) break;
        const Cell next = *NextWaypoint();
        DestroyObstacleTile(next);
        if (!self) co_return; // That has ended the round.

        SoundManager::PlaySound(kChuffSound);
        PlayEffect(TileData().attackFX);
        SetDirection(GetDirection(GetCell(), next));
        co_await board.Grid().MoveFirmPiece(*this, next, kSecondsPerCell).With(Ease::Linear);
        // Fetches more steps when these are used up: a steam train that is hit 3 times during a
        // drive of 2 cells goes on for up to 3 more.
        if (--steps == 0) steps = TakeMoveCount();
    }
    // Must come before ApplyGravityAfterTrains, which would otherwise find this train still moving
    // and not start gravity.
    SetMoving(false);
    if (IsArrivedStation()) Arrive();
    else ApplyGravityAfterTrains(board);
}

// A special block is run over without going off.
void TrainBlock::DestroyObstacleTile(Cell cell) {
    Tile* block = Board().Grid().FindLyingIn(TileLayer::Center, cell);
    if (!block) return;
    block->ShowDestroyedFx();
    if (IsAvailableSpecialBlock(block)) Board().DestroyTileNonRecursive(block, Scoring::Scored, Fx::Hidden);
    else Board().ExplodeTileNonRecursive(block, Scoring::Scored, Fx::Shown);
}

void TrainBlock::SetMoving(bool isMoving) {
    mIsMoving = isMoving;
    if (Animator* animator = GetAnimator()) animator->SetBool("Moving", isMoving);
}

void TrainBlock::Arrive() {
    PuzzleBoard& board = Board();
    // Fetched before the train is destroyed, as that can end the round, and then nothing below may
    // run.
    const Ref<Lifetime> round = board.Round();
    SoundManager::PlaySound(kArrivalSound);
    ShowExplosionFx();
    ShowCollectFX();
    board.DestroyTile(this, Scoring::Scored);
    if (!round) return;
    // The end check is stopped while gravity is started and asked for again afterwards, when the
    // train is already gone.
    board.CurrentPuzzleStage().StopCheckEndGame();
    ApplyGravityAfterTrains(board);
    board.CurrentPuzzleStage().CheckEndGame();
}

} // namespace game
