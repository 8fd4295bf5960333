/*
 * Turns a circle, a box or a row of the explosion range table into the pieces whose colliders it
 * meets. A row goes through ShapeOf, which gives sizes in cells; Collect scales them to world
 * units and joins the results of the circle and box queries without duplicates. Both queries ask
 * the physics for the block layer and pass what they find through TilesOf.
 */
#include "game/puzzle/board/search/OverlapBlockCollector.h"

#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/frame/Layers.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/tables/TableStore.h"

namespace game {
namespace {

// A piece with several colliders is listed once, at the place of its first. A matchID below 1 lets
// every family through.
TileList TilesOf(const std::vector<Collider*>& colliders, int matchID) {
    TileList tiles;
    for (const Collider* collider : colliders) {
        Tile* tile = GetAvailableTile(collider->Object().Find<Tile>());
        if (!tile || tile->HasFlag(TileFlags::Freezen) || tile->HasFlag(TileFlags::ExplodeLocked)) continue;
        if (matchID < 1 || tile->BaseID() == matchID) AddIfNotContains(tiles, tile);
    }
    return tiles;
}

} // namespace

// On a level 9 wide and 10 high, a box of 3 by 0 becomes 2.5 by 99.5: ten times the level's
// height, so that it spans the level from any middle on it. A circle of 3 gets the radius 1.5,
// without the half cell off. A cross takes its second box from z and w.
RangeShape ShapeOf(const BlockExplodeRangeData& range, Cell levelSize) {
    if (range.coordinate1.empty()) return {};
    const auto orAll = [](float cells, int level) { return cells > 0 ? cells : 10 * static_cast<float>(level); };
    const auto box = [&](float width, float height) {
        return Vec2{orAll(width, levelSize.x) - 0.5f, orAll(height, levelSize.y) - 0.5f};
    };
    const auto [x, y, z, w] = range.coordinate1.front();
    switch (range.type) {
    case ExplodeBound::Box: return {.boxes = {box(x, y)}};
    case ExplodeBound::Cross: return {.boxes = {box(x, y), box(z, w)}};
    case ExplodeBound::Circle: return {.radius = orAll(x, levelSize.x) / 2};
    default: return {};
    }
}

TileList OverlapBlockCollector::GetOverlapCircleTiles(Vec2 position, float radius, int matchID) {
    std::vector<Collider*> found;
    Physics::Get().OverlapCircle(position, radius, kPuzzleBlockLayer, found);
    return TilesOf(found, matchID);
}

TileList OverlapBlockCollector::GetOverlapBoxTiles(Vec2 position, Vec2 size, int matchID) {
    std::vector<Collider*> found;
    Physics::Get().OverlapBox(Rect::Around(position, size), kPuzzleBlockLayer, found);
    return TilesOf(found, matchID);
}

TileList OverlapBlockCollector::Collect(const PuzzleBoard& board, Vec2 position, int explodeRangeID) {
    const auto range = TableStore::GetNullableData<BlockExplodeRangeData>(explodeRangeID);
    if (!range) return {};
    const RangeShape shape = ShapeOf(*range, {board.CurrentLevel().width, board.CurrentLevel().height});
    TileList tiles = shape.radius > 0 ? GetOverlapCircleTiles(position, shape.radius * kCellSize) : TileList();
    // A number of 0.5 or less, but above 0, leaves no size once the half cell is off, so that box
    // is skipped.
    for (const Vec2 box : shape.boxes) {
        if (box.x > 0 && box.y > 0) AddRangeNotContains(tiles, GetOverlapBoxTiles(position, box * kCellSize));
    }
    return tiles;
}

TileList OverlapBlockCollector::GetOverlapExplodeTiles(const PuzzleBoard& board, BlockColor color, Vec2 position,
                                                       int range) {
    TileList tiles = Collect(board, position, range);
    std::erase_if(tiles, [color](Ref<Tile> tile) {
        return !tile->HasFlag(TileFlags::Destructable) || !tile->IsOverlapExplode(color) || !tile->IsInCurrentPhase();
    });
    return tiles;
}

TileList NeighborColorCollector::Collect(const Tile& tile) {
    if (!tile.IsMatchCheck()) return {};
    return OverlapBlockCollector::GetOverlapCircleTiles(tile.GetPosition(), kCollectTileRadius);
}

} // namespace game
