/*
 * Fills the layers with pieces, from the level at the start and by block number, place or colour
 * later on. Each path gathers the facts of a birth and ends in one maker, which takes an object
 * from the pools, creates its tile on the board and files it under its group and among the large
 * pieces. The maker leaves the layer lists alone, so its callers store the tile: in a cell's slot,
 * at the end of the list, or in place of an old piece.
 */
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/pools/PooledObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/match/Recoloring.h"
#include "game/puzzle/board/spawn/RandomBlockSpawner.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

int BlockOfColor(BlockColor color) {
    return GameTableManager::Instance()->GetBlockIndexByColor(color).value_or(0);
}

} // namespace

void PuzzleTileGrid::LayOutTiles() {
    const DrawnBlocks drawn = DrawRandomBlocks(CurrentLevel(), mBoard->Dice());
    for (int index = 0; index < mWidth * mHeight; ++index) {
        for (const TileLayer layer : kAllLayers) {
            const auto drawnBlock = drawn.find({index, layer});
            Tile* tile = CreateTileFromLevel(layer, CellOf(index), drawnBlock == drawn.end() ? 0 : drawnBlock->second);
            if (!tile) continue;
            LayerOf(*tile)[index] = tile;
            mFxPools->AddPoolsOf(tile->TileData());
        }
    }
}

Tile* PuzzleTileGrid::CreateTileFromLevel(TileLayer layer, Cell cell, int drawnBlock) {
    const LevelTile* record = CurrentLevel().GetTile(layer, cell.x, cell.y);
    TileBirth birth{.cell = cell, .position = GetTilePos(cell), .layer = layer};
    if (record) {
        birth.group = record->group;
        birth.shield = record->shield;
    }
    const auto* colorRecord = dynamic_cast<const ColorTile*>(record);

    // A drawn block wins even where the level has no record. Otherwise a missing record, index 0,
    // a hole or a dynamic tile leaves the slot null, and only then is a random colour resolved to
    // a block.
    if (drawnBlock != 0) birth.blockID = drawnBlock;
    else if (!record || record->index == 0 || record->IsHole() || record->IsDynamic()) return nullptr;
    else if (colorRecord && colorRecord->color == BlockColor::Random)
        birth.blockID = BlockOfColor(DrawStartColor(cell));
    else birth.blockID = record->index;
    return MakeTile(birth);
}

BlockColor PuzzleTileGrid::DrawStartColor(Cell cell) const {
    // Cells are laid out row by row, so at the start the draw sees pieces only to the left and
    // above; later slots are still null.
    const auto colorAt = [this](Cell other) { return GetMatchBlockColor(GetTile(TileLayer::Center, other)); };
    return DrawEligibleColor(CurrentLevel().availableColors, cell, colorAt, mBoard->Dice());
}

Tile* PuzzleTileGrid::MakeTile(const TileBirth& birth) {
    SceneObject* object = mTilePools->GetPoolOrInstanceObject(birth.blockID);
    Tile* tile = object ? object->Find<Tile>() : nullptr;
    if (!tile) {
        PuzzlePoolExtension::ReturnOrDestroy(object);
        return nullptr;
    }
    tile->Create(*mBoard, birth);
    AddGroupTileMember(*tile);
    if (tile->IsLarge()) mLargePieces.emplace_back(tile);
    return tile;
}

Tile* PuzzleTileGrid::CreateTileFromIndex(Cell cell, int blockID, int group, Fx spawn) {
    const RowRef<BlockData> row = BlockTables::GetBlockData(blockID);
    if (!row || !IsInside(cell)) return nullptr;
    // Must be looked up before the new piece exists: that one lies in the same cell and could be
    // found instead. The former piece is destroyed only after the creation has worked, so a
    // failure leaves the cell as it was.
    const Ref<Tile> former = FindLyingIn(row->layer, cell);
    Tile* tile = CreateTileFromIndex(GetTilePos(cell), blockID, group, spawn);
    if (!tile) return nullptr;
    mBoard->DestroyTileNonRecursive(former, Scoring::Unscored, Fx::Hidden);
    SetTile(*tile, cell, Tile::Coord::Update);
    return tile;
}

Tile* PuzzleTileGrid::CreateTileFromIndex(Vec2 position, int blockID, int group, Fx spawn) {
    const RowRef<BlockData> row = BlockTables::GetBlockData(blockID);
    if (!row || row->layer >= TileLayer::All) return nullptr;
    Tile* tile = MakeTile({blockID, NearestCell(position), position, group, 0, row->layer});
    if (!tile) return nullptr;
    // Goes behind the cell slots, so no cell's index shifts. The overload for a cell then moves it
    // from here into its slot through SetTile.
    LayerOf(*tile).emplace_back(tile);
    if (spawn == Fx::Shown) tile->PlaySpawn(spawn);
    return tile;
}

Tile* PuzzleTileGrid::CreateTileFromColor(Vec2 position, BlockColor color) {
    return CreateTileFromIndex(position, BlockOfColor(color), 0, Fx::Hidden);
}

Tile* PuzzleTileGrid::ReplaceColor(Tile& old, BlockColor color) {
    const int slot = GetIndexOf(CenterLayer(), old);
    Tile* tile = MakeTile({BlockOfColor(color), old.GetCell(), old.GetPosition(), 0, old.CurrentShield()});
    if (!tile) return nullptr;
    // The old piece is reset only once its successor exists. Writing over its index keeps all
    // other entries where they are.
    old.Reset();
    LayerOf(*tile).at(slot) = tile;
    return tile;
}

} // namespace game
