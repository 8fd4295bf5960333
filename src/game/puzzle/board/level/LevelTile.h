#pragma once

#include "game/puzzle/board/level/LevelRecord.h"
#include "game/tables/rows/BlockRows.h"

namespace game {

struct Level;

/// What stands on one layer of one cell when the level begins.
struct LevelTile : LevelRecord {
    int x = 0;
    int y = 0;
    int index = 0; ///< Its row in the block table. On `Center`, 0 makes the cell a hole.
    int shield = 0;
    int group = 0; ///< Cells that form one large piece share a number above 0.
    int slope = 0; ///< Only stored: the board reads `Level::slopes`.

    virtual BlockType GetBlockType() const { return BlockType::Empty; }
    bool IsHole() const { return GetBlockType() == BlockType::Hole; }
    /// Whether this is a rail that is laid during play.
    bool IsDynamic() const;

    LEVEL_RECORD(LevelTile);
};

struct ColorTile : LevelTile {
    BlockColor color = BlockColor::Blue; ///< Unless it is `Random`, `index` decides the block.

    BlockType GetBlockType() const override { return BlockType::Normal; }
    LEVEL_RECORD(ColorTile, LevelTile);
};

struct SpecialTile : LevelTile {
    BlockType GetBlockType() const override { return BlockType::Special; }
    LEVEL_RECORD(SpecialTile, LevelTile);
};

struct RainbowTile : LevelTile {
    BlockType GetBlockType() const override { return BlockType::Rainbow; }
    LEVEL_RECORD(RainbowTile, LevelTile);
};

/// A thin wall on the `Row` or `Column` layer.
struct PartitionTile : LevelTile {
    BlockType GetBlockType() const override { return BlockType::Partition; }
    LEVEL_RECORD(PartitionTile, LevelTile);
};

struct HoleTile : LevelTile {
    BlockType GetBlockType() const override { return BlockType::Hole; }
    LEVEL_RECORD(HoleTile, LevelTile);
};

struct ObstacleTile : LevelTile {
    int anchorDir = 0;

    BlockType GetBlockType() const override { return BlockType::Obstacle; }
    LEVEL_RECORD(ObstacleTile, LevelTile);
};

struct PatrolMobTile : ObstacleTile {
    int goalAnchor = 0; ///< The cell that it walks to.
    int collectBlockID = 0;
    int collectBlockCount = 0;

    LEVEL_RECORD(PatrolMobTile, ObstacleTile);
};

struct ChainHolderTile : ObstacleTile {
    // The anchors are numbers of cells.
    int startAnchor = 0;
    int endAnchor = 0;
    int linkAnchor = -1; ///< -1: nothing is linked.

    LEVEL_RECORD(ChainHolderTile, ObstacleTile);
};

struct ChainLockTile : ObstacleTile {
    int collectBlock = 0;
    int collectCount = 0;
    bool isBase = true; ///< The whole family of `collectBlock` counts.

    LEVEL_RECORD(ChainLockTile, ObstacleTile);
};

struct StateChangeTile : ObstacleTile {
    int startTurnCount = 0;

    LEVEL_RECORD(StateChangeTile, ObstacleTile);
};

struct TrainHeadTile : ObstacleTile {
    int tailCount = 1;

    LEVEL_RECORD(TrainHeadTile, ObstacleTile);
};

struct TrainRailTile : ObstacleTile {
    bool isDynamic = false;

    LEVEL_RECORD(TrainRailTile, ObstacleTile);
};

/// A picture on the `Lowest` layer, as large as its block's explode range, with its top left corner in this cell.
struct CollectTile : ObstacleTile {
    /// A picture that runs past the right edge goes on in the next row.
    bool IsCollectInRange(int tileIndex, const Level& level) const;

    LEVEL_RECORD(CollectTile, ObstacleTile);
};

} // namespace game
