/*
 * Tests cells for whether a piece may be put there, with IsConcreteTile as the base of the other
 * checks. It looks at one cell, IsAvailableTileCoord repeats it for the cells that a piece would
 * cover, and GetAvailableTileGridPosition tries that on a wanted cell and then on its neighbours.
 */
#include "game/puzzle/board/search/Placement.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

bool IsConcreteTile(const PuzzleBoard& board, Cell cell) {
    if (board.CurrentLevel().IsHole(cell.x, cell.y)) return true;
    const Tile* tile = board.Grid().FindLyingIn(TileLayer::Center, cell);
    // The upper layer counts only if nothing lies in the centre, so a movable piece under a fixed
    // cover is not concrete. IsConcretableCoord therefore looks at the upper layer itself.
    if (!tile) tile = GetAvailableTile(board.Grid().GetTile(TileLayer::Upper, cell));
    return tile && !tile->IsMoveable();
}

bool IsConcretableCoord(const PuzzleBoard& board, Cell cell) {
    if (IsConcreteTile(board, cell) || GetAvailableTile(board.Grid().GetTile(TileLayer::Upper, cell))) return false;
    const Tile* there = board.Grid().FindLyingIn(TileLayer::Center, cell);
    if (there && !there->HasFlag(TileFlags::Destructable)) return false;
    // Pieces anywhere in the centre layer have a say, and one refusal is enough.
    return std::ranges::all_of(board.Grid().CenterLayer(), [cell](Ref<Tile> tile) {
        return !GetAvailableTile(tile) || tile->IsApproveConcrete(cell);
    });
}

bool IsAvailableTileCoord(const Tile& tile, Cell cell) {
    const Cell size = GetSize(tile.TileData());
    // Counts row by row: in a piece 2 wide, i = 3 is column 1, row 1.
    for (int i = 0; i < size.x * size.y; ++i) {
        if (IsConcreteTile(tile.Board(), {cell.x + i % size.x, cell.y + i / size.x})) return false;
    }
    return true;
}

Vec2 GetAvailableTileGridPosition(const Tile& tile, Vec2 targetPosition) {
    const PuzzleTileGrid& grid = tile.Board().Grid();
    const Cell wanted = grid.GetCoordToPosition(targetPosition);
    if (IsAvailableTileCoord(tile, wanted)) return grid.GetTilePos(wanted);

    std::vector<Cell> around;
    for (int x = wanted.x - 1; x <= wanted.x + 1; ++x) {
        for (int y = wanted.y - 1; y <= wanted.y + 1; ++y) {
            if (IsAvailableTileCoord(tile, {x, y})) around.push_back({x, y});
        }
    }
    // The wanted cell has already failed, so it is not among these. The fallback is not snapped to
    // the grid.
    return around.empty() ? targetPosition : grid.GetTilePos(GetRandomItem(around, tile.Board().Dice()));
}

} // namespace game
