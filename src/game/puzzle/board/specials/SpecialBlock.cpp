/*
 * Holds the steps shared by blocks that explode over time. A derived routine `Explode` lights the
 * block, calls the plain `Explode` to list the blast, and can pass that list to `Lock`, which
 * claims the tiles and reports them. The list is also kept in `mBlast`, from which `PlayExplosion`
 * later starts the ripple that hides doomed colour blocks by distance. While `mIsLit` is set, the
 * idle and suggest effects are off, until an unlock or a new `Create`.
 */
#include "game/puzzle/board/specials/SpecialBlock.h"

#include "engine/core/Describe.h"
#include "game/assets/VibrationManager.h"
#include "game/assets/pools/AutoKill.h"
#include "game/assets/pools/PooledObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {
namespace {

// Asks what a hit of strength 1 would do. Without the flag, or with an answer of 0, the block
// stays visible when the ripple passes.
bool WillBreak(const Tile& block) {
    return block.HasFlag(TileFlags::Destructable) && block.CheckExplodeDamage(1) > 0;
}

/// Only the block's picture goes. The rules hit the block a moment later, together with all the rest.
void PopAhead(Tile& block) {
    block.ShowExplosionFx();
    block.RemoveEffects();
    block.SetVisible(false);
}

} // namespace

DESCRIBE(SpecialBlock) {
    FIELD(mIdleEffect).Optional();
    FIELD(mSuggestEffect);
    FIELD(mRipple);
}

void SpecialBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    mSpecialSuggest = false;
    mIsLit = false;
    mBlast.clear();
    Tile::Create(board, birth);
}

void SpecialBlock::DoDestroy(Exit exit, Scoring scoring) {
    ReportDestroyed();
    // The vibration belongs to explosions alone, and is left out while awards are being skipped.
    if (exit == Exit::Explosion && !Board().CurrentlyAwardingSkiped()) VibrationManager::TriggerMediumImpact();
    Tile::DoDestroy(exit, scoring);
}

void SpecialBlock::BeforeDraw() {
    if (mIdleEffect) mIdleEffect->SetActive(!mIsLit);
    mSuggestEffect->SetActive(mSpecialSuggest && !mIsLit);
}

TileList SpecialBlock::Explode(Cause cause) {
    mBlast = Tile::Explode(cause);
    ExplodeOverlapTiles(mBlast);
    // Comes last, so that a kind sees what the cell itself contributed and can avoid listing it
    // twice.
    AddBlast(mBlast);
    return mBlast;
}

void SpecialBlock::ExplodeOverlapTiles(TileList& reached) {
    for (const Ref<Tile> tile :
         OverlapBlockCollector::GetOverlapExplodeTiles(Board(), BlockColor::None, GetPosition())) {
        if (!tile->IsExistUpperTile()) AddIfNotContains(reached, tile);
    }
}

void SpecialBlock::Lock(const TileList& tiles, TileList& reached) {
    for (const Ref<Tile> tile : tiles) {
        if (IsBlockDestroyed(tile)) continue;
        AddIfNotContains(reached, tile);
        // A tile that is already locked is still listed above, but not locked a second time.
        if (!tile->HasFlag(TileFlags::ExplodeLocked)) tile->ExplodeLocked();
    }
}

// A special block with a shield outlives its own explosion.
void SpecialBlock::ExplodeUnlocked() {
    // The reset plays only if the block was lit; an unlit one keeps its current animation.
    if (std::exchange(mIsLit, false)) PlayAnimation(BlockAnimType::Reset);
    Tile::ExplodeUnlocked();
}

void SpecialBlock::PlaySpawn(Fx fx) {
    PlayAnimation(BlockAnimType::Spawn);
    Tile::PlaySpawn(fx);
}

void SpecialBlock::PlayExplosionReady() {
    mIsLit = true;
    PlayAnimation(BlockAnimType::ExplosionReady);
    PlayEffect(GetExplodeFX(TileData(), ExplodeStep::Ready));
}

void SpecialBlock::PlayExplosionDelay() {
    if (mExplosionDelayEffect) return;
    SceneObject* effect = Board().PlayTileEffect(GetExplodeFX(TileData(), ExplodeStep::Delay),
                                                 {.parent = &Object(), .position = GetPosition(), .autoKill = false});
    // An effect with its own kill component isn't remembered. Any other is, so that
    // `PlayExplosion` or `RemoveEffects` can return it.
    if (effect && !effect->Find<AutoKillEffect>()) mExplosionDelayEffect = effect;
}

void SpecialBlock::PlayExplosion() {
    mIsLit = true;
    Tile::PlayExplosion();
    PuzzlePoolExtension::ReturnOrDestroy(mExplosionDelayEffect);
    ShowExplosionFx();
    StartRipple();
}

// What pops is decided now: the blow may fall before the ripple arrives, and leave a block standing without its shield.
void SpecialBlock::StartRipple() const {
    for (const Ref<Tile> tile : mBlast) {
        ColorBlock* block = AsColorBlock(tile.Get());
        if (!block || !WillBreak(*block)) continue;
        // A block 3 cells away pops `mRipple.At(3)` seconds after the explosion. With the default
        // curve, which is 0 everywhere, the delay is 0 for all.
        const float cells = Distance(block->GetPosition()) / kCellSize;
        CallLater(*block, mRipple.At(cells), Time::Game, [block] { PopAhead(*block); });
    }
}

void SpecialBlock::ShowExplosionFx() {
    if (!Board().CurrentlyAwardingSkiped()) Tile::ShowExplosionFx();
}

void SpecialBlock::RemoveEffects() {
    PuzzlePoolExtension::ReturnOrDestroy(mExplosionDelayEffect);
    Tile::RemoveEffects();
}

} // namespace game
