/*
 * Takes a climber from below the board up to the top row of its column, where it loses the stage.
 * Enter lays the rope and starts the entry, and only when that is over does the climber listen for
 * the player's moves. Each full interval it tries for one row: the rope piece above goes, the grid
 * changes at once and the picture follows. A hit on the head takes in the rope, and a hit on the
 * rope takes in the head.
 */
#include "game/puzzle/blocks/climbers/ClimbHeadBlock.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/climbers/ClimbBlockSpawner.h"
#include "game/puzzle/blocks/climbers/ClimbHookIcon.h"
#include "game/puzzle/blocks/climbers/ClimbTailBlock.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"

namespace game {
namespace {

constexpr int kRowsBelowAtFirst = 2;
constexpr int kCheeringLift = 100;

// Seconds.
constexpr float kFadeIn = 0.2f;
constexpr float kRise = 1;
constexpr float kClimb = 0.5f;
constexpr float kCheerBeforeLoss = 2.5f;

constexpr int kRopeSound = 21401;
constexpr int kClimbSound = 21402;
constexpr int kCheerSound = 21403;

} // namespace

DESCRIBE(ClimbHeadBlock) {}

void ClimbHeadBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    // Set afresh here, so that nothing from an earlier use of the object carries over.
    mClimbCompleted = false;
    mExplodedFromTailTile = false;
    mCompletColumn = 0;
    mCumulativeTurnCount = 0;
    ObstacleBlock::Create(board, birth);
}

// The rope list is emptied before its pieces are destroyed, so nothing they set off can change it
// during the loop. The spawner must be told before LetGo, which drops the reference to it.
void ClimbHeadBlock::DoDestroy(Exit exit, Scoring scoring) {
    // Rope that stayed behind would close its column to all later monkeys.
    for (const Ref<Tile> rope : std::exchange(mTailTiles, {})) {
        Board().DestroyTileNonRecursive(rope, Scoring::Unscored, Fx::Shown);
    }
    if (mClimbSpawner) mClimbSpawner->OnBlockDestory(*this);
    LetGo();
    ObstacleBlock::DoDestroy(exit, scoring);
}

void ClimbHeadBlock::DoReset() {
    LetGo();
    ObstacleBlock::DoReset();
}

void ClimbHeadBlock::LetGo() {
    if (mClimbHookIcon) mClimbHookIcon->Destroy();
    mClimbSpawner = nullptr;
    mTailTiles.clear();
    mClimbing.Release();
    // The entry sets the alpha to 0 and fades it in, so a climber stopped in between would
    // otherwise stay invisible.
    MainSprite()->SetAlpha(1);
}

void ClimbHeadBlock::Enter(ClimbBlockSpawner& spawner, int topRow) {
    mClimbSpawner = spawner;
    mCompletColumn = topRow;
    CreateHookAndTailTiles();
    StartRoutine(MoveTileToCreatePosition());
}

void ClimbHeadBlock::CreateHookAndTailTiles() {
    PuzzleTileGrid& grid = Board().Grid();
    const auto [column, ownRow] = GetCell();
    // The climber's own row gets no rope: from row 7 with the top at 0, seven pieces hang in rows
    // 6 to 0.
    for (int row = ownRow - 1; row >= mCompletColumn; --row) {
        Tile* made = grid.CreateTileFromIndex(Cell{column, row}, RefID(), 0, Fx::Hidden);
        if (auto* rope = dynamic_cast<ClimbTailBlock*>(made)) rope->SetHeadBlock(*this);
        else LogError("Block {} names block {} as its rope, which is none.", BlockID(), RefID());
        // A piece of the wrong kind is kept too, so it still goes when the climber does.
        AddNotNull(mTailTiles, made);
    }
    SceneObject* hook = grid.GetTilePools().GetPoolOrAddObject(ClimbHookIcon::kResource);
    if (!hook) return;
    // The hook hangs one row above the top, which is row -1 if the column begins at 0.
    hook->SetWorldPosition(grid.GetTilePos({column, mCompletColumn - 1}));
    mClimbHookIcon = hook->Find<ClimbHookIcon>();
}

Routine ClimbHeadBlock::MoveTileToCreatePosition() {
    // It counts no move until it hangs in its place. A bot that didn't wait for that would get moves for free.
    const ConditionHold acting = Board().Conditions().HoldARC(PBCondiType::Acting);
    // Kept before the picture is moved down, as it is where the rise must end.
    const Vec2 place = GetPosition();
    SetPosition(place - Vec2{0, kRowsBelowAtFirst * kCellSize}, Coord::Keep);
    SetVisible(false);
    SoundManager::PlaySound(kRopeSound);
    // The rope has to reach the hidden start as well: seven rows to climb and two below make 9.
    if (mClimbHookIcon)
        co_await mClimbHookIcon->OnMoveTileToCreatePosition(GetColumnBetweenCount() + kRowsBelowAtFirst);

    SetVisible(true);
    PlaySpawn(Fx::Shown);
    MainSprite()->SetAlpha(0);
    if (mClimbHookIcon) mClimbHookIcon->OnMoveUpperCliming(GetColumnBetweenCount(), kRise);
    co_await ResetMoveSequence()
        .Append(DOMove(place, kRise).With(Ease::QuadInOut))
        .Join(TweenFade(*MainSprite(), 1, kFadeIn).With(Ease::QuadInOut));

    PlayAnimation(BlockAnimType::Landing);
    ShowEagerness();
    Board().Events().Add<LevelRearrangeEndEvent, &ClimbHeadBlock::OnLevelWasRearranged>(*this);
}

void ClimbHeadBlock::OnLevelWasRearranged(Mover mover) {
    if (mover != Mover::Player || !IsAvailable()) return;
    // If the stage goes on after the loss, the next move of the player loses it again, this time
    // without delay.
    if (mClimbCompleted) return OnClimbCompleted(0);
    // With an interval of 2, the first move makes 1 and the second makes 2 and climbs. The count
    // restarts even if the way is barred, so the next try comes a full interval later.
    if (++mCumulativeTurnCount >= TileData().intervalTurn) {
        mCumulativeTurnCount = 0;
        MoveToNextTile();
    }
    ShowEagerness();
}

// True when the next move would bring a climb: at an interval of 3, once the count is 2.
void ClimbHeadBlock::ShowEagerness() {
    if (Animator* animator = GetAnimator())
        animator->SetBool("Eager", mCumulativeTurnCount + 1 >= TileData().intervalTurn);
}

bool ClimbHeadBlock::CanClimbInto(Cell cell) const {
    const PuzzleTileGrid& grid = Board().Grid();
    if (Board().CurrentLevel().IsHole(cell.x, cell.y)) return false;
    const Tile* behind = grid.FindLyingIn(TileLayer::Center, cell);
    const Tile* inFront = grid.FindLyingIn(TileLayer::Upper, cell);
    // Rope is no bar, since MoveToNextTile destroys it on the way. Anything else in the upper
    // layer stops the climber.
    return (!behind || !behind->IsHoleLike()) && (!inFront || inFront->GetBlockSubType() == BlockSubType::ClimbTail);
}

void ClimbHeadBlock::MoveToNextTile() {
    PuzzleTileGrid& grid = Board().Grid();
    const Cell above{GetCell().x, GetCell().y - 1};
    if (Board().IsStageEnd() || !CanClimbInto(above)) return;
    Board().DestroyTile(grid.FindLyingIn(TileLayer::Upper, above), Scoring::Unscored);
    // From here on GetCell gives the new row, so the counts of remaining rows below already
    // include this climb, though the picture has yet to move.
    grid.SetTile(*this, above, Coord::Update);

    SoundManager::PlaySound(kClimbSound);
    PlayAnimation(BlockAnimType::Climing, BlockAnchor::Top);
    if (mClimbHookIcon) mClimbHookIcon->OnMoveUpperCliming(GetColumnBetweenCount(), kClimb);
    // No further turn may end while it climbs into the top row.
    mClimbing =
        Board().Conditions().HoldARC(GetColumnBetweenCount() == 0 ? PBCondiType::Rearranging : PBCondiType::Acting);
    ResetMoveSequence().Append(DOMove(grid.GetTilePos(above), kClimb).With(Ease::QuadInOut)).Then([this] {
        OnClimbed();
    });
}

void ClimbHeadBlock::OnClimbed() {
    mClimbing.Release();
    PlayAnimation(BlockAnimType::Climing, BlockAnchor::Center);
    if (GetColumnBetweenCount() > 0) {
        if (mClimbSpawner) mClimbSpawner->ApplyGravityWaitAsync(*this);
        return;
    }
    mClimbCompleted = true;
    // A climber at the top can't be brought down any more: this goes together with
    // mClimbCompleted, which makes both ways of exploding do nothing.
    RemoveFlag(TileFlags::Destructable);
    SoundManager::PlaySound(kCheerSound);
    PlayAnimation(BlockAnimType::Failed, BlockAnchor::Top);
    OnClimbCompleted(kCheerBeforeLoss);
}

void ClimbHeadBlock::OnClimbCompleted(float delay) {
    if (!Board().IsStageEnd()) Board().CurrentPuzzleStage().LoseGame(delay, BlockID());
}

TileList ClimbHeadBlock::Explode(Cause cause) {
    if (mClimbCompleted || !IsAvailable()) return {};
    TileList reached = ObstacleBlock::Explode(cause);
    AddRopeTo(reached);
    return reached;
}

void ClimbHeadBlock::OnExplodeTailTile(TileList& reached) {
    if (mClimbCompleted) return;
    // Keeps OnDamage from passing the hit to the base class when the explosion came by way of the
    // rope. It stays set until the next Create.
    mExplodedFromTailTile = true;
    AddRopeTo(reached);
    // One explosion may reach several pieces of rope, but the climber must stand in the list once.
    AddIfNotContains(reached, *this);
}

void ClimbHeadBlock::AddRopeTo(TileList& reached) const {
    for (const Ref<Tile> rope : mTailTiles) {
        // Pieces destroyed on the way up are still in mTailTiles, so they are sifted out here.
        if (GetAvailableTile(rope)) AddIfNotContains(reached, rope);
    }
}

void ClimbHeadBlock::OnDamage(BlockAnchor direction) {
    if (!mExplodedFromTailTile) ObstacleBlock::OnDamage(direction);
}

void ClimbHeadBlock::SetBoosterHighlight(bool isHighlight) {
    ObstacleBlock::SetBoosterHighlight(isHighlight);
    if (mClimbHookIcon) mClimbHookIcon->SetBoosterHighlight(isHighlight);
}

bool ClimbHeadBlock::PlayAnimation(BlockAnimType type, BlockAnchor direction) {
    if (!ObstacleBlock::PlayAnimation(type, direction)) return false;
    if (type == BlockAnimType::Failed) {
        SetSorting(GetLayerSortingOrder() + kCheeringLift);
        GetAnimator()->SetTrigger("Failed");
    } else if (type == BlockAnimType::Climing) {
        // The direction serves as a switch here: Top begins the climbing pose and Center, sent by
        // OnClimbed, ends it.
        GetAnimator()->SetBool("Climing", direction == BlockAnchor::Top);
    }
    return true;
}

} // namespace game
