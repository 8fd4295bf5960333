/*
 * Counts destroyed tiles of one kind down to zero, then opens and destroys itself. The number
 * drops as soon as a tile is destroyed, while a pooled picture flies from there to the icon; the
 * text follows on its arrival, and the opening starts when a picture has faded.
 */
#include "game/puzzle/blocks/chains/ChainLockBlock.h"

#include "engine/core/Describe.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/assets/SpriteExtensions.h"
#include "game/puzzle/blocks/chains/ChainlockGoalMovement.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

constexpr int kElementsKeptReady = 12;
constexpr float kOpeningSeconds = 1.5f;
constexpr int kArrivalSound = 700;
constexpr int kOpeningSound = 21410;

} // namespace

DESCRIBE(ChainLockBlock) {
    FIELD(mIconSprite);
}

void ChainLockBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    ObstacleBlock::Create(board, birth);
    const auto* record = dynamic_cast<const ChainLockTile*>(board.CurrentLevel().GetTile(birth.layer, GetCoord()));
    const RowRef<BlockData> wanted = record ? BlockTables::GetBlockData(record->collectBlock) : nullptr;
    // A missing record, an unknown block or a negative count all end as 0, which IsCompleted takes
    // as done: such a lock shows no icon and listens to nothing.
    mCollectCount = wanted ? std::max(record->collectCount, 0) : 0;
    mIconSprite->SetEnabled(!IsCompleted());
    if (IsCompleted()) return;

    mCollectBlock = record->collectBlock;
    mCollectBase = record->isBase;
    mIconSpriteName = wanted->icon;
    SetBlockSprite(mIconSprite, mIconSpriteName);
    if (ShieldText()) ShieldText()->InitShield(*this, mCollectCount);
    board.Grid().GetTilePools().AddPool(kElementsKeptReady, ChainlockGoalMovement::kResource);
    board.Events().Add<DestroyTileEvent, &ChainLockBlock::OnDestroyTileEvent>(*this);
}

void ChainLockBlock::OnDeactivated() {
    mActing.Release();
    ObstacleBlock::OnDeactivated();
}

// It is drawn over its chain.
int ChainLockBlock::GetLayerSortingOrder() const {
    return game::GetLayerSortingOrder(TileLayer::Upper);
}

bool ChainLockBlock::Wants(const Tile& tile) const {
    return !IsCompleted() && (mCollectBase ? tile.BaseID() : tile.BlockID()) == mCollectBlock;
}

void ChainLockBlock::OnDestroyTileEvent(Ref<Tile> tile) {
    // Wants turns false at zero, so the count can't go negative and the hold below is taken just
    // once.
    if (IsBlockDestroyed(tile) || tile == this || IsDestroyed() || !Wants(*tile) || !IsInCurrentPhase()) return;
    --mCollectCount;
    if (IsCompleted()) mActing = Board().Conditions().HoldARC(PBCondiType::Acting);
    UpdateCollectBlock(*tile);
}

void ChainLockBlock::UpdateCollectBlock(const Tile& tile) {
    SceneObject* element = Board().Grid().GetTilePools().GetPoolOrAddObject(ChainlockGoalMovement::kResource);
    // Without a picture no callback would come, so the check for the opening is made right here.
    if (!element) return OnElementGone();
    // The lock may be gone before the picture lands, so the callbacks test this reference first.
    const Ref<ChainLockBlock> lock = this;
    element->Get<ChainlockGoalMovement>().Movement({
        .sprite = mIconSpriteName,
        .from = tile.MatchedPosition(),
        .goal = mIconSprite->Object().WorldPosition(),
        .goalCallback =
            [lock] {
                if (lock) lock->UpdateCollectScore();
            },
        .endCallback =
            [lock] {
                if (lock) lock->OnElementGone();
            },
    });
}

void ChainLockBlock::UpdateCollectScore() {
    SoundManager::PlaySound(kArrivalSound);
    // The text shows the count as it is now, not one less per picture: if three of five go at
    // once, the first arrival already shows 2.
    if (ShieldText()) ShieldText()->UpdateShield(mCollectCount);
    if (!IsCompleted()) PlayAnimation(BlockAnimType::Goal);
}

void ChainLockBlock::OnElementGone() {
    // Several pictures may be in the air when the count reaches zero. The first to fade starts the
    // opening, and IsRunning keeps the rest from starting it again.
    if (IsCompleted() && !IsDestroyed() && !mOpening.IsRunning()) mOpening = StartRoutine(Open());
}

Routine ChainLockBlock::Open() {
    SetSorting(GetLayerSortingOrder() + kHighlightLift);
    SoundManager::PlaySound(kOpeningSound);
    PlayAnimation(BlockAnimType::Kill);
    co_await Seconds(kOpeningSeconds);
    ShowExplosionFx();
    ShowCollectFX();
    Board().DestroyTile(this, Scoring::Scored);
}

} // namespace game
