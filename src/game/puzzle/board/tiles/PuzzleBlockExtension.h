#pragma once

// Small questions about tiles and their rows.

#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

/// A special block or a rainbow.
bool IsAvailableSpecialBlock(Ref<Tile> tile);
/// `None` for all but colour blocks.
BlockColor GetBlockColor(Ref<Tile> tile);
/// `None` also for one that can't match now.
BlockColor GetMatchBlockColor(Ref<Tile> tile);

/// Width and height in cells.
Cell GetSize(const BlockData& block);
bool IsBossBlock(const BlockData& block);

// Each is 0 where the row has no entry. Steps of transition count from 1, those of damage from 0.
int GetTransitionAnimStep(const BlockData& block, int step);
int GetTransitionFX(const BlockData& block, int step);
int GetExplodeFX(const BlockData& block, ExplodeStep step);
int GetDamageFX(const BlockData& block, int damageStep);

constexpr int GetLayerSortingOrder(TileLayer layer) {
    return 20 * static_cast<int>(layer);
}

BlockAnchor GetDirection(Cell from, Cell to);

} // namespace game
