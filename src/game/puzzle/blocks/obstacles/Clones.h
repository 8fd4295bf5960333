#pragma once

#include "game/puzzle/board/BoardTypes.h"

// Where the contents of a parcel or a sack go, and how they come onto the board. A clone is one piece of the contents.

namespace game {

struct BlockData;

/// Up to `count` colour blocks that may become clones: the nearest or any, as the clone's row says. For firm clones
/// they lie at least three steps apart.
TileList CollectCloneTiles(const Tile& wrapper, const BlockData& clone, int count);
/// Up to `count` cells for firm clones: the wrapper's own, then those of the columns beside it, nearest first.
std::vector<Cell> CollectCloneTilesPosition(const Tile& wrapper, int count);

/// From now on the block stands still and nothing else can take it, until it becomes a clone or is let go.
void ClaimCloneTarget(Tile& target);
void LetGoOfCloneTarget(Tile& target);

// Each answers whether the clone was made.

/// In place of a claimed block. A firm clone stands in the nearest cell; if that is taken, the block is let go.
bool CreateCloneTile(Tile& target, int cloneBlockID);
/// A floating clone, where new blocks come in.
bool CreateCloneTile(PuzzleBoard& board, Vec2 position, int cloneBlockID);
/// A firm clone, in place of what lies in the cell.
bool CreateCloneTile(PuzzleBoard& board, Cell cell, int cloneBlockID);
/// For a firm clone whose target has gone, or lies where there is no room any more: a goal may count on it.
void CreateFirmCloneNear(PuzzleBoard& board, Vec2 position, int cloneBlockID);

} // namespace game
