/*
 * Answers questions about tiles and their table rows without changing either. The tile functions
 * first check that the piece is of the right kind and fall back to false or None. The row
 * functions replace absent or too small entries with a usable default, so callers need no checks
 * of their own.
 */
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/level/LevelTile.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

// Step 0 of a transition arrives as index -1 and gives 0 like any other index outside the list.
int EntryOf(const std::vector<int>& list, int index) {
    return IsInOfRange(list, index) ? list[index] : 0;
}

} // namespace

bool IsAvailableSpecialBlock(Ref<Tile> tile) {
    return GetAvailableTile(tile) && IsSpecialBlock(tile->TileData());
}

BlockColor GetBlockColor(Ref<Tile> tile) {
    const ColorBlock* block = AsColorBlock(tile.Get());
    return block ? block->GetColor() : BlockColor::None;
}

BlockColor GetMatchBlockColor(Ref<Tile> tile) {
    return GetAvailableTile(tile) && tile->IsMatchable() ? GetBlockColor(tile) : BlockColor::None;
}

RowRef<BlockData> GetBlockData(const LevelTile* levelTile) {
    return levelTile ? BlockTables::GetBlockData(levelTile->index) : nullptr;
}

Cell GetSize(const BlockData& block) {
    // A list with fewer than two numbers counts as one cell, and a side below 1 is raised to 1, so
    // {0, 3} gives 1 by 3.
    if (block.size.size() < 2) return {1, 1};
    return {std::max(block.size[0], 1), std::max(block.size[1], 1)};
}

bool IsMultipleSize(const BlockData& block) {
    return GetSize(block) != Cell{1, 1};
}

bool IsBossBlock(const BlockData& block) {
    return block.sub == BlockSubType::Generator || block.sub == BlockSubType::PatrolMob;
}

bool IsSpecialBlock(const BlockData& block) {
    return block.type == BlockType::Special || block.type == BlockType::Rainbow;
}

int GetTransitionAnimStep(const BlockData& block, int step) {
    return EntryOf(block.transitionAnimStep, step - 1);
}

int GetTransitionFX(const BlockData& block, int step) {
    return EntryOf(block.transitionFX, step - 1);
}

int GetExplodeFX(const BlockData& block, ExplodeStep step) {
    return EntryOf(block.explodeFX, static_cast<int>(step));
}

int GetDamageFX(const BlockData& block, int damageStep) {
    return EntryOf(block.damageFX, damageStep);
}

// Joins one flag per axis, with y growing towards Bottom. From (2, 2) to (1, 3) gives Left and
// Bottom together; equal cells give 0.
BlockAnchor GetDirection(Cell from, Cell to) {
    const auto along = [](int step, BlockAnchor back, BlockAnchor forth) {
        return step == 0 ? 0 : static_cast<int>(step < 0 ? back : forth);
    };
    return static_cast<BlockAnchor>(along(to.x - from.x, BlockAnchor::Left, BlockAnchor::Right) |
                                    along(to.y - from.y, BlockAnchor::Top, BlockAnchor::Bottom));
}

} // namespace game
