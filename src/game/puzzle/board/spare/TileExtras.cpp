/*
 * Finds the pieces around or under a given piece, and pushes a piece away from a point.
 */
#include "game/puzzle/board/spare/TileExtras.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {

TileList CollectInnerTiles(const Tile& centerTile) {
    // Only the width counts: a piece 3 cells wide searches within 3 tile radii of its centre.
    const float radius = kTileRadius * static_cast<float>(GetSize(centerTile.TileData()).x);
    return OverlapBlockCollector::GetOverlapCircleTiles(centerTile.GetPosition(), radius);
}

void PushTile(Tile& target, Vec2 pivotPosition, float distance) {
    constexpr float kSeconds = 0.5f;
    const Vec2 direction = (target.GetPosition() - pivotPosition).Normalized();
    // A piece right on the pivot has no direction to go in, so it stays.
    if (direction == Vec2{}) return;
    // The goal is measured from the pivot, not from the piece: with a distance of 2, a piece 1
    // cell away moves about 1 cell further.
    target.Push(GetAvailableTileGridPosition(target, pivotPosition + direction * kCellSize * distance), kSeconds);
}

TileList NeighborColorCollector::CollectSpecialMatch(const Tile& special) {
    TileList tiles = special.IsAvailable() ? Collect(special) : TileList();
    // The special block is the first key of the lookup and the neighbour the second.
    std::erase_if(tiles,
                  [&](Ref<Tile> other) { return !BlockTables::GetMixhintData(special.BaseID(), other->BaseID()); });
    return tiles;
}

} // namespace game
