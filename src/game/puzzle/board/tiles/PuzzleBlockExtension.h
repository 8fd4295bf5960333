#pragma once

// Small questions about tiles and their rows.

#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/RowRef.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

struct LevelTile;

/// Whether the tile is in play, and a special block.
bool IsAvailableSpecialBlock(Ref<Tile> tile);
/// The colour of a colour block; `None` for all other pieces.
BlockColor GetBlockColor(Ref<Tile> tile);
/// The colour of a colour block that can match now; `None` for all other pieces.
BlockColor GetMatchBlockColor(Ref<Tile> tile);

/// The row of a level's piece. Null without a piece or a row.
RowRef<BlockData> GetBlockData(const LevelTile* levelTile);
/// Width and height in cells.
Cell GetSize(const BlockData& block);
/// Whether the block covers more than one cell.
bool IsMultipleSize(const BlockData& block);
bool IsBossBlock(const BlockData& block);
/// Whether it is the prize of a large group: a line, a bomb, a missile or a rainbow.
bool IsSpecialBlock(const BlockData& block);

// Each is 0 where the row has no entry. Steps of transition count from 1, those of damage from 0.
int GetTransitionAnimStep(const BlockData& block, int step);
int GetTransitionFX(const BlockData& block, int step);
int GetExplodeFX(const BlockData& block, ExplodeStep step);
int GetDamageFX(const BlockData& block, int damageStep);

constexpr int GetLayerSortingOrder(TileLayer layer) {
    return 20 * static_cast<int>(layer);
}
/// What is drawn so much later than its layer stands out from the dark overlay.
constexpr int kHighlightLift = 102;
/// The same for what a booster is aimed at.
constexpr int kBoosterHighlightLift = kHighlightLift + 1;

BlockAnchor GetDirection(Cell from, Cell to);

} // namespace game
