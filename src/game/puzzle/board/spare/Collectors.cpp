/*
 * Collects pieces by goal post, by subtype or by geometric overlap. The overlap queries share
 * WhoseBounds, which builds each centre piece's rectangle from its size in cells and leaves the
 * shape test to the caller. Collect turns a row of the explosion range table into world sizes and
 * hands them to the box or the circle query.
 */
#include "game/puzzle/board/spare/Collectors.h"

#include "game/frame/spare/Geometry.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/TableStore.h"

namespace game {
namespace {

// Starts from a copy of the centre layer and removes what doesn't fit.
TileList WhoseBounds(const PuzzleBoard& board, int matchID, auto overlap) {
    TileList tiles = board.Grid().CenterLayer();
    std::erase_if(tiles, [&](Ref<Tile> tile) {
        // Pieces whose row holds fewer than two size numbers are left out before GetSize is asked.
        if (!GetAvailableTile(tile) || tile->TileData().size.size() < 2) return true;
        if (matchID > 0 && tile->BaseID() != matchID) return true;
        const Cell cells = GetSize(tile->TileData());
        // The rectangle lies around the piece's position: a 2 by 1 piece is two cell sizes wide
        // and one high.
        const Vec2 size = Vec2{static_cast<float>(cells.x), static_cast<float>(cells.y)} * kCellSize;
        return !overlap(Rect::Around(tile->GetPosition(), size));
    });
    return tiles;
}

} // namespace

TileList GoalBlockCollector::Collect() const {
    const Level& level = mBoard.CurrentLevel();
    std::vector<int> posts = level.goalposts;
    // The condition reads the level's own list, which stays empty; posts would end the loop after
    // the first cell. A level 9 wide and 10 high gives x from 0 to 8 at y = 9.
    for (int x = 0; level.goalposts.empty() && x < level.width; ++x)
        posts.push_back(level.GetCoord(x, level.height - 1));

    TileList items;
    for (const int post : posts) {
        Tile* tile = mBoard.Grid().FindLyingIn(TileLayer::Center, mBoard.Grid().CellOf(post));
        if (tile && tile->GetBlockSubType() == BlockSubType::GoalCollect) items.emplace_back(tile);
    }
    return items;
}

TileList RecoveryBlockCollector::Collect() const {
    return CollectTilesBySubType(mBoard, TileLayer::Center, BlockSubType::RecoveryStep);
}

namespace BoundBlockCollector {

TileList GetRectangleOverlapsRectangleTiles(const PuzzleBoard& board, Vec2 position, Vec2 size, int matchID) {
    return WhoseBounds(board, matchID, [&](const Rect& bounds) {
        // The test takes a corner and the side lengths, so the middle is moved back by half the
        // size.
        return OverlapsRectangle(bounds, position - size / 2, size.x, size.y);
    });
}

TileList GetCircleOverlapsRectangleTiles(const PuzzleBoard& board, Vec2 position, float radius, int matchID) {
    return WhoseBounds(board, matchID,
                       [&](const Rect& bounds) { return OverlapsRectangleCircle(bounds, position, radius); });
}

TileList GetCircleOverlapsCircleTiles(const PuzzleBoard& board, Vec2 position, float radius, int matchID) {
    return WhoseBounds(board, matchID, [&](const Rect& bounds) {
        // Only the width makes the radius: a 2 by 1 piece counts as a circle with a radius of one
        // cell size.
        return OverlapsCircle(bounds.Center(), bounds.Size().x / 2, position, radius);
    });
}

TileList Collect(const PuzzleBoard& board, Vec2 position, int explodeRangeID) {
    const auto range = TableStore::GetNullableData<BlockExplodeRangeData>(explodeRangeID);
    if (!range || range->coordinate1.empty()) return {};
    // Half a cell less than the row says, so that the shape doesn't graze the next pieces.
    const auto span = [](float cells, int level) {
        // A 3 becomes 2.5 cells. A 0 on a level 9 wide becomes 17.5, which is 8.75 to each side,
        // enough to reach from the middle of an edge cell past the opposite edge at 8.5.
        return ((cells > 0 ? cells : 2 * static_cast<float>(level)) - 0.5f) * kCellSize;
    };
    const Vec4 cells = range->coordinate1.front();
    const Vec2 size{span(cells.x, board.CurrentLevel().width), span(cells.y, board.CurrentLevel().height)};
    if (range->type == ExplodeBound::Box) return GetRectangleOverlapsRectangleTiles(board, position, size);
    // The circle takes its radius from the first number alone: a 3 gives 1.25 cells, and the
    // height is not used.
    return GetCircleOverlapsRectangleTiles(board, position, size.x / 2);
}

} // namespace BoundBlockCollector
} // namespace game
