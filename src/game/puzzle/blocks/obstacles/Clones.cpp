/*
 * Chooses places for clones and puts the clones there. Floats splits the work: a floating clone
 * keeps a free position, while a firm one needs a cell with room. The two collectors only choose;
 * a chosen block is held by ClaimCloneTarget until CreateCloneTile replaces it or lets it go. Both
 * the choice and the creation test for room, because the block or the board may have changed in
 * between.
 */
#include "game/puzzle/blocks/obstacles/Clones.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/Placement.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

/// Steps along rows and columns.
constexpr int kFirmClonesApart = 3;

bool Floats(const BlockData& block) {
    return block.moveCheck == 1;
}

// Goes by the present position and not by the stored cell, so it also fits a block that lies
// between cells.
Cell CellNow(const Tile& tile) {
    return tile.Board().Grid().NearestCell(tile.GetPosition());
}

int StepsBetween(Cell a, Cell b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

bool HasRoomForFirmClone(const PuzzleBoard& board, Cell cell) {
    return IsConcretableCoord(board, cell) && !board.CurrentLevel().IsSlope(cell.x, cell.y);
}

bool MayBecome(Ref<Tile> tile, const BlockData& clone) {
    using enum TileFlags;
    const PuzzleBoard& board = tile->Board();
    if (!IsAvailableColor(board, tile) || tile->BlockID() == clone.index) return false;
    // A colour block of the clone's own colour is left out, since the change would make no
    // difference to its colour.
    if (clone.type == BlockType::Normal && GetBlockColor(tile) == clone.color) return false;
    for (const TileFlags busy : {DropSpawning, ExplodeLocked, Matching, Freezen}) {
        if (tile->HasFlag(busy)) return false;
    }
    return Floats(clone) || HasRoomForFirmClone(board, CellNow(*tile));
}

/// The colour block below the board that comes in next, under that column or near it, and is no clone yet.
Tile* FindBehindClouds(const PuzzleBoard& board, int column, int cloneBlockID) {
    // One row past the last: with a height of 10 the rows are 0 to 9 and the entry is row 10, so
    // blocks in row 9 or above are dropped from the list.
    const Cell entry{column, board.CurrentLevel().height};
    TileList waiting = CollectTilesByType(board, BlockType::Normal);
    std::erase_if(waiting,
                  [&](Ref<Tile> tile) { return CellNow(*tile).y < entry.y || tile->BlockID() == cloneBlockID; });
    if (waiting.empty()) return nullptr;
    return std::ranges::min(waiting, {}, [entry](Ref<Tile> tile) { return StepsBetween(CellNow(*tile), entry); }).Get();
}

} // namespace

TileList CollectCloneTiles(const Tile& wrapper, const BlockData& clone, int count) {
    PuzzleBoard& board = wrapper.Board();
    TileList candidates = board.Grid().GetAvailableCenterTiles();
    std::erase_if(candidates, [&clone](Ref<Tile> tile) { return !MayBecome(tile, clone); });
    // The shuffle has to come before the stable sort, which then leaves blocks at equal distance
    // in random order. Without the sort, the shuffle alone decides.
    ShuffleRandom(candidates, board.Dice());
    if (clone.cloneBlockSort == BlockSortType::Distance) {
        std::ranges::stable_sort(candidates, {}, [&](Ref<Tile> tile) { return wrapper.Distance(CellNow(*tile)); });
    }

    TileList picked;
    for (const Ref<Tile> tile : candidates) {
        if (std::ssize(picked) >= count) break;
        // With a block picked at (2, 5), one at (3, 6) is 1 + 1 = 2 steps away and is passed over,
        // while (4, 6) is 3 away and will do. The result can therefore be shorter than the count.
        const auto isNear = [&](Ref<Tile> other) {
            return StepsBetween(CellNow(*tile), CellNow(*other)) < kFirmClonesApart;
        };
        if (Floats(clone) || std::ranges::none_of(picked, isNear)) picked.push_back(tile);
    }
    return picked;
}

std::vector<Cell> CollectCloneTilesPosition(const Tile& wrapper, int count) {
    const PuzzleBoard& board = wrapper.Board();
    const auto [x, y] = wrapper.GetCell();
    const Cell size = GetSize(wrapper.TileData());
    std::vector<Cell> cells;
    // Runs down one column after the other: for a size of 2 by 3, i = 4 gives x + 4 / 3 = x + 1
    // and y + 4 % 3 = y + 1.
    for (int i = 0; i < size.x * size.y; ++i) cells.push_back({x + i / size.y, y + i % size.y});

    for (int aside = 1; aside < board.CurrentLevel().width; ++aside) {
        for (int along = 1; along < board.CurrentLevel().height && std::ssize(cells) < count; ++along) {
            for (const Cell step : {Cell{aside, along}, {aside, -along}, {-aside, along}, {-aside, -along}}) {
                const Cell cell{x + step.x, y + step.y};
                // The diagonal steps can land on a large wrapper's own cells, which are already in
                // the list.
                if (HasRoomForFirmClone(board, cell)) AddIfNotContains(cells, cell);
            }
        }
    }
    // One round can add four cells past the check: a single-cell wrapper with a count of 3 may
    // reach 5. The clamp cuts such extras, turns a negative count into 0 and never lets the list
    // grow.
    cells.resize(std::clamp(count, 0, static_cast<int>(cells.size())));
    return cells;
}

void ClaimCloneTarget(Tile& target) {
    target.AddFlag(TileFlags::Exploding);
    target.SetHoldSimulate(true);
}

void LetGoOfCloneTarget(Tile& target) {
    target.RemoveFlag(TileFlags::Exploding);
    // Takes over the board's present state, so a block let go while the board holds its tiles
    // stays held.
    target.SetHoldSimulate(target.Board().IsHoldingTiles());
}

bool CreateCloneTile(Tile& target, int cloneBlockID) {
    PuzzleBoard& board = target.Board();
    const RowRef<BlockData> clone = BlockTables::GetBlockData(cloneBlockID);
    // The place is read and tested before the target is destroyed, so a refusal still has a block
    // to let go.
    const Vec2 position = target.GetPosition();
    const Cell cell = CellNow(target);
    if (!clone || (!Floats(*clone) && !HasRoomForFirmClone(board, cell))) {
        LetGoOfCloneTarget(target);
        return false;
    }
    target.Destroy(Exit::Quiet, Scoring::Unscored);
    if (!Floats(*clone)) return CreateCloneTile(board, cell, cloneBlockID);
    return board.Grid().CreateTileFromIndex(position, cloneBlockID, 0, Fx::Shown);
}

bool CreateCloneTile(PuzzleBoard& board, Vec2 position, int cloneBlockID) {
    PuzzleTileGrid& grid = board.Grid();
    const Cell cell = grid.NearestCell(position);
    // The inside test has to come first, as only a cell on the board has a coordinate to look up.
    if (grid.IsInside(cell) && grid.GetFlow().IsClear(board.CurrentLevel().GetCoord(cell.x, cell.y)))
        return grid.CreateTileFromIndex(position, cloneBlockID, 0, Fx::Shown);
    // A block that is made inside another jams its whole row, and one that is added to a full board is one too many.
    if (Tile* waiting = FindBehindClouds(board, cell.x, cloneBlockID)) return CreateCloneTile(*waiting, cloneBlockID);
    // Reached only when the place is blocked and no suitable colour block waits below the board.
    return grid.CreateTileFromIndex(grid.GetFlow().ClearPlaceBelow(cell.x), cloneBlockID, 0, Fx::Shown);
}

void CreateFirmCloneNear(PuzzleBoard& board, Vec2 position, int cloneBlockID) {
    const RowRef<BlockData> clone = BlockTables::GetBlockData(cloneBlockID);
    if (!clone || Floats(*clone)) return;
    TileList blocks = board.Grid().GetAvailableCenterTiles();
    std::erase_if(blocks, [&clone](Ref<Tile> tile) { return !MayBecome(tile, *clone); });
    if (blocks.empty()) return;
    // MayBecome has already tested these blocks for room, so the nearest one can be replaced
    // directly.
    CreateCloneTile(*std::ranges::min(blocks, {}, [position](Ref<Tile> tile) { return tile->Distance(position); }),
                    cloneBlockID);
}

bool CreateCloneTile(PuzzleBoard& board, Cell cell, int cloneBlockID) {
    if (Tile* there = board.Grid().FindLyingIn(TileLayer::Center, cell)) there->Destroy(Exit::Quiet, Scoring::Unscored);
    return board.Grid().CreateTileFromIndex(cell, cloneBlockID, 0, Fx::Shown);
}

} // namespace game
