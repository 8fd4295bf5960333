/*
 * Moves a fixed piece to another cell in one step and swaps the floating blocks in its way to the
 * cells it frees. Positions change at once, and each moved tile then glides from its old offset,
 * so physics never sees a travelling collider.
 */
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "engine/physics/Body.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"

namespace game {
namespace {

std::vector<Cell> Without(std::vector<Cell> cells, const std::vector<Cell>& others) {
    std::erase_if(cells, [&](Cell cell) { return Contains(others, cell); });
    return cells;
}

} // namespace

TileList PuzzleTileGrid::FloatingIn(std::span<const Cell> cells) const {
    TileList blocks = CenterLayer();
    std::erase_if(blocks, [&](Ref<Tile> tile) {
        if (!GetAvailableTile(tile) || !tile->RigBody() || tile->HasFlag(TileFlags::Freezen)) return true;
        return std::ranges::count(cells, NearestCell(tile->GetPosition())) == 0;
    });
    return blocks;
}

Tween PuzzleTileGrid::MoveFirmPiece(Tile& tile, Cell cell, float seconds) {
    const Vec2 from = tile.GetPosition();
    const std::vector<Cell> before = CellsOf(tile);
    SetTile(tile, cell, Tile::Coord::Update);
    tile.SetPosition(GetTilePos(cell), Tile::Coord::Keep);
    const std::vector<Cell> after = CellsOf(tile);
    // Only the difference counts. A piece over columns 3 and 4 that moves one to the right enters
    // 5 and leaves 3, so a block floating in 5 goes to 3. The cells before the move must therefore
    // be read ahead of SetTile.
    const std::vector<Cell> entered = Without(after, before);
    const std::vector<Cell> left = Without(before, after);

    for (const Ref<Tile> block : FloatingIn(entered)) {
        const Vec2 was = block->GetPosition();
        const size_t place = GetIndexOf(entered, NearestCell(was));
        if (place >= left.size()) continue;
        block->SetPosition(GetTilePos(left[place]), Tile::Coord::Update);
        block->RigBody()->SetVelocity({});
        block->GlideHome(was - block->GetPosition(), seconds);
    }
    return tile.GlideHome(from - tile.GetPosition(), seconds);
}

} // namespace game
