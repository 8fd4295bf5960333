#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

/// Mixes one kind of block into the refill, up to a number for the level and a number at one time.
/// Unlike a colour spawner it works in every phase.
class AssignmentSpawner final : public TileSpawner {
public:
    AssignmentSpawner(PuzzleBoard& board, const AssignmentLevelSpawner& record)
        : TileSpawner(board, record), mRecord(record), mCells(GetGroupRanges().begin(), GetGroupRanges().end()) {
        if (const RowRef<BlockData> block = BlockTables::GetBlockData(record.blockID)) {
            const int mostAtOnce = std::min(record.activityLimitCount, board.CurrentLevel().GetTotalCount());
            board.Grid().GetTilePools().AddPool(mostAtOnce / 2, block->resource);
        }
    }

    bool IsAvailable() const override {
        return mSpawnedCount < mRecord.maxSpawnCount &&
               std::ssize(CollectTilesByID(mBoard, mRecord.blockID, IdKind::Block)) < mRecord.activityLimitCount;
    }

    // A cell that the group names several times gets a stack, which begins anew where it would run into a hole.
    void CreateTiles() override {
        const Level& level = mBoard.CurrentLevel();
        std::map<int, int> stacked;
        ShuffleRandom(mCells, mBoard.Dice());
        for (const int index : mCells) {
            if (!IsAvailable()) return;
            if (!IsOpen(index)) continue;
            const Cell cell = mBoard.Grid().CellOf(index);
            int& depth = stacked[index];
            if (cell.y + depth < level.height && level.IsHole(cell.x, cell.y + depth)) depth = 0;
            // Made inside another block, it would jam the whole row.
            const Cell place{cell.x, cell.y + depth};
            const bool isTaken = GetAvailableTile(mBoard.Grid().GetTile(TileLayer::Center, place));
            if (Create(isTaken ? EntryFor(place) : mBoard.Grid().GetTilePos(place))) ++depth;
        }
    }

    Routine CreateTilesRoutine() override {
        ShuffleRandom(mCells, mBoard.Dice());
        for (const int index : mCells) {
            if (!IsAvailable()) co_return;
            if (IsOpen(index) && Create(EntryFor(mBoard.Grid().CellOf(index)))) co_await Seconds(kRefillSeconds);
        }
    }

private:
    bool IsOpen(int index) const {
        const Tile* cover = GetAvailableTile(mBoard.Grid().GetTile(TileLayer::Upper, mBoard.Grid().CellOf(index)));
        return !mBoard.CurrentLevel().IsHole(index) && (!cover || cover->IsMoveable());
    }

    /// For a cell of the bottom row: behind the clouds, clear of the blocks that wait there.
    Vec2 EntryFor(Cell cell) const {
        PuzzleTileGrid& grid = mBoard.Grid();
        if (cell.y < mBoard.CurrentLevel().height - 1) return grid.GetTilePos(cell);
        const std::optional<Vec2> entry = grid.GetFlow().NextEntry(mBoard.Dice(), std::array{cell.x});
        return entry.value_or(grid.GetTilePos({cell.x, cell.y + Flow::kHiddenRows}));
    }

    bool Create(Vec2 position) {
        if (!mBoard.Grid().CreateTileFromIndex(position, mRecord.blockID, 0, Fx::Hidden)) return false;
        ++mSpawnedCount;
        return true;
    }

    const AssignmentLevelSpawner& mRecord;
    std::vector<int> mCells;
    int mSpawnedCount = 0;
};

const SpawnerKind<AssignmentLevelSpawner, AssignmentSpawner> kKind;

} // namespace
} // namespace game
