#pragma once

// The pieces that skills, boosters and spawners choose from. Each answer holds available pieces only.

#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/rows/BlockRows.h"

#include <span>

namespace game {

/// With `OfLevel`, only colour blocks that can match and have one of the level's colours.
enum class ColorCheck { Any, OfLevel };
enum class IdKind { Block, Family };
constexpr int kAnyPhase = -1;

bool IsAvailableColor(const PuzzleBoard& board, Ref<Tile> tile);

/// The pieces of that type in the centre layer.
TileList CollectTilesByType(const PuzzleBoard& board, BlockType type);
TileList CollectTilesBySubType(const PuzzleBoard& board, TileLayer layer, BlockSubType sub);
/// The pieces of that block or family, in the layer that the block's row names.
TileList CollectTilesByID(const PuzzleBoard& board, int blockID, IdKind kind, int phaseNum = kAnyPhase);
/// The colour blocks that carry the mark of a collect event.
TileList CollectEventBlocks(const PuzzleBoard& board);

// The top piece of each cell, row by row, in all phases.
TileList CollectTopLayerTilesByTypes(const PuzzleBoard& board, std::span<const BlockType> types, ColorCheck check);
TileList CollectTopLayerTilesBySubTypes(const PuzzleBoard& board, std::span<const BlockSubType> subs, ColorCheck check);
TileList CollectTopLayerTilesByID(const PuzzleBoard& board, int blockID);
enum class Extreme { Most, Fewest };
/// The top pieces of the one colour that has most or fewest; of equals, the one that is met first.
TileList CollectTopLayerTilesByTypesMinMax(const PuzzleBoard& board, std::span<const BlockType> types, Extreme extreme,
                                           ColorCheck check);

/// The uncovered pieces of the current phase.
TileList CollectTopLayerTilesByColor(const PuzzleBoard& board, std::span<const BlockColor> colors, ColorCheck check);
/// Up to so many of these pieces, drawn by the board's chance.
TileList PickAny(PuzzleBoard& board, TileList candidates, int count);
/// What a skill hits that is aimed at this piece: the topmost over it, if skills can break that.
Tile* GetSkillExplodeTile(Ref<Tile> tile, ExplodeType type);

} // namespace game
