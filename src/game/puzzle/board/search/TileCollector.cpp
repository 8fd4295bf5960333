/*
 * Reports the collectable pieces that are complete, and moves the unfinished hidden items from
 * obstacle to obstacle. The collecting itself keeps no state. MoveBlockCollector also counts
 * turns: loading a level sets the interval and clears the count, each rearrangement by the player
 * adds one, and Resolve runs when the interval is reached.
 */
#include "game/puzzle/board/search/TileCollector.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {
namespace {

bool IsCompleted(Ref<Tile> tile) {
    return tile->IsCollectCompleted();
}

TileList Completed(TileList tiles) {
    std::erase_if(tiles, std::not_fn(IsCompleted));
    return tiles;
}

TileList HidingItems(const PuzzleBoard& board) {
    return CollectTilesBySubType(board, TileLayer::Center, BlockSubType::MoveCollect);
}

// Null both for a piece that is not available and for one that is no obstacle.
Tile* AsObstacle(Ref<Tile> tile) {
    return dynamic_cast<ObstacleBlock*>(GetAvailableTile(tile));
}

// Each obstacle is tried only against the newest cluster, so touching ones may end up apart.
std::vector<TileList> ClustersOf(const TileList& obstacles, const PuzzleTileGrid& grid) {
    std::vector<TileList> clusters;
    for (const Ref<Tile> obstacle : obstacles) {
        if (!AsObstacle(obstacle)) continue;
        const auto [x, y] = obstacle->GetCell();
        TileList beside;
        for (const Cell cell : {Cell{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}}) {
            AddNotNull(beside, AsObstacle(grid.GetTile(obstacle->LayerType(), cell)));
        }
        const auto isInNewest = [&clusters](Ref<Tile> tile) { return Contains(clusters.back(), tile); };
        // The test for empty must come first, since isInNewest reads the last cluster. For
        // obstacles at x = 0, 1 and 2 of a row, met in that order, the first opens a cluster with
        // 0 and 1, and the second finds 0 in it and adds 2.
        if (clusters.empty() || std::ranges::none_of(beside, isInNewest)) clusters.emplace_back();
        AddIfNotContains(clusters.back(), obstacle);
        AddRangeNotContains(clusters.back(), beside);
    }
    return clusters;
}

} // namespace

TileList PieceBlockCollector::Collect() const {
    return Completed(CollectTilesBySubType(mBoard, TileLayer::Lowest, BlockSubType::PieceCollect));
}

TileList MoveBlockCollector::Collect() const {
    return Completed(HidingItems(mBoard));
}

void MoveBlockCollector::AddListeners() {
    mBoard.Events().Add<LevelLoadedEvent, &MoveBlockCollector::OnLevelWasLoad>(*this);
    mBoard.Events().Add<LevelRearrangePostEvent, &MoveBlockCollector::OnLevelPostRearranged>(*this);
}

void MoveBlockCollector::OnLevelWasLoad() {
    const TileList items = HidingItems(mBoard);
    // The first item sets the interval for all, and it is at least 1.
    mMovableCyclicTurn = items.empty() ? 1 : std::max(1, items.front()->TileData().intervalTurn);
    mCumulativeTurnCount = 0;
}

void MoveBlockCollector::OnLevelPostRearranged(Mover mover) {
    // With an interval of 3, the third player move resolves. Other movers stop at the first test
    // and don't raise the count.
    if (mover != Mover::Player || ++mCumulativeTurnCount < mMovableCyclicTurn) return;
    mCumulativeTurnCount = 0;
    Resolve();
}

void MoveBlockCollector::Resolve() {
    TileList items = HidingItems(mBoard);
    std::erase_if(items, IsCompleted);
    if (items.empty()) return;
    const std::vector<TileList> clusters =
        ClustersOf(CollectTilesByID(mBoard, items.front()->RefID(), IdKind::Family), mBoard.Grid());
    // The clusters stay whole to look up covers, while this copy shrinks, so that an obstacle
    // taken from a cluster isn't drawn from it again.
    std::vector<TileList> untaken = clusters;

    for (const Ref<Tile> item : items) {
        Tile* cover = AsObstacle(mBoard.Grid().GetTile(TileLayer::Upper, item->GetCell()));
        for (size_t i = 0; cover && i < clusters.size(); ++i) {
            if (!Contains(clusters[i], cover)) continue;
            const Ref<Tile> next = GetRandomItem(untaken[i], mBoard.Dice());
            // If the move is refused, a later cluster that also holds the cover gets a try. A null
            // draw ends the search with the item left where it is.
            if (next && !item->MoveObstacleInside(*next)) continue;
            RemoveIfContains(untaken[i], next);
            break;
        }
    }
}

} // namespace game
