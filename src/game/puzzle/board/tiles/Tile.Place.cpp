/*
 * Answers where a piece is and what lies over it. A piece has both a stored cell and a world
 * position, and the two drift apart once it floats, so the methods choose between them by Floats.
 * The cover searches climb the layers above the piece, and their results decide whether it can
 * move or match.
 */
#include "game/puzzle/board/tiles/Tile.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {
namespace {

TileLayer LayerAbove(TileLayer layer) {
    return static_cast<TileLayer>(static_cast<int>(layer) + 1);
}

/// Taps and blasts pass a monkey and its rope, and reach the blocks behind them.
bool HangsFree(const Tile& tile) {
    return tile.GetBlockSubType() == BlockSubType::ClimbHead || tile.GetBlockSubType() == BlockSubType::ClimbTail;
}

} // namespace

void Tile::SetCoordinate(Cell cell) {
    mCell = cell;
    // Fixed pieces shape the paths of the others, so the grid is told only when such a piece
    // changes its cell.
    if (IsInTheWay()) Board().Grid().NoteFixedPiecesChanged();
}

bool Tile::Covers(Cell cell) const {
    const Cell size = GetSize(*mData);
    // The far edges are excluded: a 2 by 2 piece at (2, 3) covers columns 2 and 3 and rows 3 and
    // 4, but not (4, 3).
    return cell.x >= mCell.x && cell.x < mCell.x + size.x && cell.y >= mCell.y && cell.y < mCell.y + size.y;
}

bool Tile::IsLarge() const {
    return IsMultipleSize(*mData);
}

int Tile::GetCoord() const {
    // Cells are numbered row by row: (3, 2) on a board 9 wide gives 3 + 2 * 9 = 21.
    return mCell.x + mCell.y * Board().CurrentLevel().width;
}

Vec2 Tile::GetPosition() const {
    return Object().WorldPosition();
}

void Tile::SetPosition(Vec2 position, Coord coord) {
    Object().SetWorldPosition(position);
    // With Keep the stored cell stays as it is, as Create needs, having just taken the cell from
    // the birth data.
    if (coord == Coord::Update) SetCoordinate(Board().Grid().GetCoordToPosition(position));
}

int Tile::GetPhaseNum() const {
    const PuzzleTileGrid& grid = Board().Grid();
    if (Floats()) return grid.GetPhaseNumToPosition(GetPosition());
    // A large piece stands between its cells, and counts for the upper row.
    const Cell cell = grid.GetCoordToPosition(GetPosition());
    return Board().CurrentLevel().GetPhaseStepId(cell.x, cell.y);
}

bool Tile::IsInCurrentPhase() const {
    return EqualPhaseNum(Board().GetCurrentPhaseNum());
}

Cell Tile::ReferenceCell() const {
    // A Freezen piece no longer counts as floating, so its stored cell must be right by then.
    return Floats() ? Board().Grid().NearestCell(GetPosition()) : mCell;
}

bool Tile::IsMoveable() const {
    if (!Floats()) return false;
    const Tile* cover = IsCenterLayer() ? GetExistUpperTile() : nullptr;
    // A cover that can move itself does not hold the piece. The question ends there for a plain
    // cover, since only the centre layer asks about covers.
    return !cover || cover->IsMoveable();
}

bool Tile::IsMatchable() const {
    if (!IsCenterLayer() || !IsMatchCheck()) return false;
    const Tile* cover = GetExistUpperTile();
    // A cover that takes part in matches itself does not stop the piece beneath it from matching.
    return !cover || cover->IsMatchCheck();
}

Tile* Tile::GetExistUpperTile() const {
    return FindCover(ReferenceCell(), Cover::Lowest);
}

Tile* Tile::GetExistUpperTile(Cover which) const {
    return FindCover(mCell, which);
}

Tile* Tile::FindCover(Cell cell, Cover which) const {
    Tile* found = nullptr;
    // The search starts one layer up, so a piece on the Upper layer finds nothing. Lowest stops at
    // the first hit, while Highest lets each later hit replace the one before.
    for (TileLayer layer = LayerAbove(mLayer); layer <= TileLayer::Upper; layer = LayerAbove(layer)) {
        Tile* cover = Board().Grid().FindLyingIn(layer, cell);
        if (!cover || HangsFree(*cover)) continue;
        if (which == Cover::Lowest) return cover;
        found = cover;
    }
    return found;
}

Tile* Tile::GetExistUpperTileForBooster(Cover which) {
    if (!HasFlag(TileFlags::Freezen)) return this;
    Tile* cover = Board().Grid().FindLyingIn(LayerAbove(mLayer), mCell);
    // Highest climbs on for as long as the cover found is itself Freezen, and stops at the first
    // that is not. Unlike FindCover, this looks only at the next layer each time, and gives null
    // if that is empty.
    return cover && which == Cover::Highest ? cover->GetExistUpperTileForBooster(which) : cover;
}

} // namespace game
