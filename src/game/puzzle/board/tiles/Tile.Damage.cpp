/*
 * Holds the damage rules that tiles share. An explosion notes its turn, and the near and overlap
 * tests refuse a tile that already has the current turn, so one turn does not hit it again by
 * these ways. A hit is taken by the shield first, then by the steps of transition, and the rest is
 * returned.
 */
#include "game/puzzle/board/tiles/Tile.h"
#include "game/assets/EffectManager.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"

namespace game {
namespace {

// Random accepts every colour, even None; a wanted None accepts nothing.
bool Answers(BlockColor wanted, BlockColor color) {
    return wanted == BlockColor::Random || (wanted != BlockColor::None && wanted == color);
}

} // namespace

TileList Tile::Explode(Cause) {
    mExplodedTurn = Board().CurrentTurnCount();
    return {};
}

// Finishes without a wait. The list has to outlive the routine, which writes through the pointer.
Routine Tile::Explode(Cause cause, TileList* reached) {
    *reached = Explode(cause);
    co_return;
}

bool Tile::IsTurnExploded() const {
    return IsDestroyed() || mExplodedTurn == Board().CurrentTurnCount();
}

bool Tile::IsNearExplode(BlockColor color) const {
    if (!Answers(mData->nearExplodeMatch, color) || IsTurnExploded()) return false;
    const Tile* cover = GetExistUpperTile();
    return !cover || cover->IsMoveable();
}

bool Tile::IsOverlapExplode(BlockColor color) const {
    return Answers(mData->overlapExplodeMatch, color) && !IsTurnExploded();
}

void Tile::ExplodeNearTiles(TileList& reached) {
    if (!IsCenterLayer()) return;
    for (const Ref<Tile> near : OverlapBlockCollector::GetOverlapCircleTiles(GetPosition(), kExplodeTileRadius)) {
        if (near->IsNearExplode(mData->color) && near->IsInCurrentPhase()) AddIfNotContains(reached, near);
        // Told to each tile in the circle, also to those that were not added.
        near->OnNearMatch(mData->color);
    }
}

int Tile::CalcExplodeDamage(Hit hit) {
    int left = std::max(0, hit.count - mShield);
    if (mShield > 0) {
        // A hit of 0 still costs the shield one point. A shield of 2 under a hit of 3 drops to 0
        // and lets 1 through to the steps.
        mShield = std::max(0, mShield - std::max(1, hit.count));
        if (mShieldText) mShieldText->UpdateShield(mShield);
    }
    if (left > 0) left -= MoveNextTransition(left);
    // Group tiles show their damage in RemoveGroup instead.
    if (!IsGroupTile()) OnDamage(BlockAnchor::Center);
    return left;
}

// The same sum as CalcExplodeDamage, but shield and step stay as they are.
int Tile::CheckExplodeDamage(int hitCount) const {
    const int left = std::max(0, hitCount - mShield);
    return left > 0 ? left - CheckNextTransition(left) : 0;
}

void Tile::OnDamage(BlockAnchor direction) {
    PlayEffect(GetDamageFX(*mData, 0));
    PlayAnimation(BlockAnimType::Damage, direction);
}

void Tile::RemoveGroup() {
    // A group tile waits here until its last step is reached.
    if (!IsGroupTile() || !IsFinalTransition()) return;
    if (HasFlag(TileFlags::GroupMember)) Board().Grid().RemoveGroupTileMember(*this);
    else OnDamage(BlockAnchor::Center);
}

void Tile::ExplodeLocked() {
    if (HasFlag(TileFlags::ExplodeLocked)) return;
    AddFlag(TileFlags::ExplodeLocked);
    if (mLayer >= TileLayer::Center) SetHighlight(true);
}

void Tile::ExplodeUnlocked() {
    // The flag is tested before it is removed, so a highlight set for another reason stays on a
    // tile that was not locked.
    if (HasFlag(TileFlags::ExplodeLocked)) SetHighlight(false);
    RemoveFlag(TileFlags::ExplodeLocked);
    RemoveMatchEffects();
}

void Tile::UpdateGameState() {
    Board().UpdateGameState(*this);
}

void Tile::ShowCollectFX() {
    if (mData->collectCheck != 1 || HasFlag(TileFlags::Collecting)) return;
    // The flag keeps one piece from being sent to the goal display twice.
    AddFlag(TileFlags::Collecting);
    if (IPuzzleScreen* screen = Board().CurrentPuzzleScreen()) screen->SetGoalElement(*this);
}

void Tile::DamageEffectShow() {
    if (IsDestroyed() || mBoosterDamageEffect == 0) return;
    // Taking the number out leaves 0, so a second call shows nothing.
    const int index = std::exchange(mBoosterDamageEffect, 0);
    if (SceneObject* effect = EffectManager::Instance()->CreateSkillEffectPrefab(index, nullptr)) {
        effect->SetWorldPosition(GetPosition());
    }
}

} // namespace game
