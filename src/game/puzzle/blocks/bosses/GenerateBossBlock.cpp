/*
 * Gathers the candidates for a boss's clones in the order in which `Generate` tries them. The
 * concrete list filters the moveable one, and so inherits its rules and its nearest-first order.
 */
#include "game/puzzle/blocks/bosses/GenerateBossBlock.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

DESCRIBE(GenerateBossBlock) {}

TileList GenerateBossBlock::CollectGenerateTilesForMoveable() const {
    const PuzzleTileGrid& grid = Board().Grid();
    TileList blocks = grid.CenterLayer();
    std::erase_if(blocks, [this](Ref<Tile> tile) {
        return !GetAvailableTile(tile) || !Board().CurrentLevel().IsAvailableColor(GetBlockColor(tile)) ||
               tile->IsExistUpperTile();
    });
    // Stable, so that blocks equally far away keep the grid's order.
    std::ranges::stable_sort(blocks, {},
                             [&](Ref<Tile> tile) { return Distance(grid.NearestCell(tile->GetPosition())); });
    return blocks;
}

TileList GenerateBossBlock::CollectGenerateTilesForConcrete() const {
    TileList blocks;
    TileList onSlopes;
    std::vector<Cell> taken;
    for (const Ref<Tile> block : CollectGenerateTilesForMoveable()) {
        const Cell cell = Board().Grid().NearestCell(block->GetPosition());
        // `AddIfNotContains` comes last because it claims the cell: a block that fails an earlier
        // test must not use up the cell for the next one.
        if (!IsUnclaimed(*block) || !IsConcretableCoord(Board(), cell) || !AddIfNotContains(taken, cell)) continue;
        (Board().CurrentLevel().IsSlope(cell.x, cell.y) ? onSlopes : blocks).push_back(block);
    }
    // A slope is tried only after all level cells, even if it is nearer.
    AddRangeNotContains(blocks, onSlopes);
    return blocks;
}

} // namespace game
