/*
 * Releases a parcel's clones while it is being destroyed. Floating clones first replace blocks
 * that are on the board, and the number that found no target goes to AddClones, which brings the
 * rest in as new pieces. A clone bound for a block or for a refill position travels on a
 * projectile if one can be made, and is otherwise created on the spot.
 */
#include "game/puzzle/blocks/obstacles/WrappedBlock.h"

#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/blocks/obstacles/Clones.h"
#include "game/puzzle/blocks/obstacles/WrappedProjectile.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {

DESCRIBE(WrappedBlock) {
    FIELD(mContents);
}

void WrappedBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    ObstacleBlock::Create(board, birth);
    // May be empty; then no icon is shown, and DoDestroy skips the methods below, which use the
    // row unchecked.
    mCloneData = BlockTables::GetBlockData(TileData().cloneBlockID);
    mContents->SetSprite(mCloneData ? ResourcesManager::GetBlockSprite(mCloneData->icon) : Asset<Sprite>());
}

void WrappedBlock::DoDestroy(Exit exit, Scoring scoring) {
    // Comes before the base class destroys the piece, because the clones are placed from its
    // position and board.
    if (mCloneData) GenerateWrapTiles();
    ObstacleBlock::DoDestroy(exit, scoring);
}

void WrappedBlock::GenerateWrapTiles() {
    const int count = TileData().cloneBlockCount;
    AddClones(ClonesFloat() ? TurnBlocks(count) : count);
}

int WrappedBlock::TurnBlocks(int count) {
    const TileList targets = CollectCloneTiles(*this, *mCloneData, count);
    for (const Ref<Tile> target : targets) {
        if (!target) continue;
        // The projectile expects a claimed target and lets go of it if the flight fails, so the
        // claim comes first.
        ClaimCloneTarget(*target);
        if (WrappedProjectile* projectile = CreateProjectile()) projectile->OnTrigger(*target, mCloneData->index);
        else CreateCloneTile(*target, mCloneData->index);
    }
    // Asked for 5 with 3 targets found, it returns 2.
    return count - static_cast<int>(targets.size());
}

void WrappedBlock::AddClones(int count) {
    if (count < 1) return;
    if (!ClonesFloat()) {
        for (const Cell cell : CollectCloneTilesPosition(*this, count))
            CreateCloneTile(Board(), cell, mCloneData->index);
        return;
    }
    for (const Vec2 position : Board().Spawners().GetNewBlockPositions(count)) {
        if (WrappedProjectile* projectile = CreateProjectile()) projectile->OnTrigger(position, mCloneData->index);
        else CreateCloneTile(Board(), position, mCloneData->index);
    }
}

WrappedProjectile* WrappedBlock::CreateProjectile() {
    SceneObject* effect = Board().PlayTileEffect(TileData().attackFX, {.position = GetPosition()});
    if (!effect) return nullptr;
    auto& projectile = effect->GetOrAdd<WrappedProjectile>();
    projectile.SetPuzzleBoard(Board());
    return &projectile;
}

} // namespace game
