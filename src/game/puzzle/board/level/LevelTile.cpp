/*
 * Describes the fields of the tiles for the level reader, writer and validator, and works out
 * whether a tile is a rail laid during play and which cells a collect picture covers.
 */
#include "game/puzzle/board/level/LevelTile.h"

#include "engine/core/Describe.h"
#include "game/puzzle/board/level/Level.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {

DESCRIBE(LevelTile) {
    // `x`, `y` and `shield` carry no mark because the validator checks them by name for each tile
    // in a layer.
    FIELD(x);
    FIELD(y);
    FIELD(index);
    FIELD(shield);
    FIELD(group);
    FIELD(slope);
}

DESCRIBE(ColorTile) {
    FIELD(color);
}

DESCRIBE(SpecialTile) {}
DESCRIBE(RainbowTile) {}
DESCRIBE(PartitionTile) {}
DESCRIBE(HoleTile) {}
DESCRIBE(CollectTile) {}

DESCRIBE(ObstacleTile) {
    FIELD(anchorDir);
}

DESCRIBE(PatrolMobTile) {
    FIELD(goalAnchor).Means(kMeansCell);
    FIELD(collectBlockID);
    FIELD(collectBlockCount);
}

DESCRIBE(ChainHolderTile) {
    FIELD(startAnchor).Means(kMeansCell);
    FIELD(endAnchor).Means(kMeansCell);
    // Without `Optional` the validator would refuse the default of -1.
    FIELD(linkAnchor).Means(kMeansCell).Optional();
}

DESCRIBE(ChainLockTile) {
    FIELD(collectBlock);
    FIELD(collectCount);
    FIELD(isBase);
}

DESCRIBE(StateChangeTile) {
    FIELD(startTurnCount);
}

DESCRIBE(TrainHeadTile) {
    FIELD(tailCount).Means(kMeansPieces);
}

DESCRIBE(TrainRailTile) {
    FIELD(isDynamic);
}

bool LevelTile::IsDynamic() const {
    const auto* rail = As<TrainRailTile>();
    return rail && rail->isDynamic;
}

bool CollectTile::IsCollectInRange(int tileIndex, const Level& level) const {
    const RowRef<BlockData> block = BlockTables::GetBlockData(index);
    if (!block) return false;
    const auto range = TableStore::GetNullableData<BlockExplodeRangeData>(block->explodeRange);
    if (!range || range->coordinate1.empty()) return false;

    // The first coordinate is used as a size, columns by rows, and not as a position.
    const int columns = static_cast<int>(range->coordinate1.front().x);
    const int rows = static_cast<int>(range->coordinate1.front().y);
    for (int row = 0; row < rows; ++row) {
        // With width 7, a picture of 2 by 2 at x = 5, y = 2 starts its rows at 5 + 7 * 2 = 19 and
        // 26, so it covers 19, 20, 26 and 27.
        const int first = x + level.width * (y + row);
        if (tileIndex >= first && tileIndex < first + columns) return true;
    }
    return false;
}

} // namespace game
