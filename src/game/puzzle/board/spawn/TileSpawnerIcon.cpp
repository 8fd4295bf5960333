/*
 * Places one pooled icon per open cell of an assignment spawner's group, and does nothing if the
 * block or the group is unknown.
 */
#include "game/puzzle/board/spawn/TileSpawnerIcon.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/tables/lookups/BlockTables.h"

#include <set>

namespace game {

void CreateIconObjects(const PuzzleBoard& board, const AssignmentLevelSpawner& spawner) {
    constexpr Vec2 kAboveCell{0, 0.82f * kCellSize};
    const PuzzleTileGrid& grid = board.Grid();
    const RowRef<BlockData> block = BlockTables::GetBlockData(spawner.blockID);
    const std::vector<int>* cells = board.CurrentLevel().spawnerGroups.Find(spawner.groupID);
    if (!block || !cells) return;

    // A group may name a cell several times to get a stack of blocks there, but the set gives it a
    // single icon.
    for (const int index : std::set(cells->begin(), cells->end())) {
        if (board.CurrentLevel().IsHole(index)) continue;
        SceneObject* icon = grid.GetTilePools().GetPoolOrAddObject("puzzle_spawner_icon");
        // Every cell asks for the same pooled object, so the first failure ends the whole loop.
        if (!icon) return;
        icon->SetWorldPosition(grid.GetTilePos(grid.CellOf(index)) + kAboveCell);
        icon->Get<SpriteRenderer>().SetSprite(ResourcesManager::GetBlockSprite(block->icon));
    }
}

} // namespace game
