#include "engine/physics/Body.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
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

    int GetSpawnedCount() const override { return mSpawnedCount; }

    void CreateTiles() override {
        ShuffleRandom(mCells, mBoard.Dice());
        for (const int index : mCells) {
            if (!IsAvailable()) return;
            if (IsOpen(index)) CreateFor(index, Fill::First);
        }
    }

    Routine CreateTilesRoutine() override {
        ShuffleRandom(mCells, mBoard.Dice());
        for (const int index : mCells) {
            if (!IsAvailable()) co_return;
            if (IsOpen(index) && CreateFor(index, Fill::Refill)) co_await Seconds(kRefillSeconds);
        }
    }

private:
    enum class Fill { First, Refill };

    bool IsOpen(int index) const {
        const Tile* cover = GetAvailableTile(mBoard.Grid().GetTile(TileLayer::Upper, mBoard.Grid().CellOf(index)));
        return !mBoard.CurrentLevel().IsHole(index) && (!cover || cover->IsMoveable());
    }

    /// A block that is made inside another jams its whole row, so there must be room for it.
    bool CreateFor(int index, Fill fill) {
        PuzzleTileGrid& grid = mBoard.Grid();
        const Cell cell = grid.CellOf(index);
        const RowRef<BlockData> block = BlockTables::GetBlockData(mRecord.blockID);
        if (!block) return false;
        if (block->layer != TileLayer::Center) return CreateOnLayer(block->layer, cell);
        if (cell.y < mBoard.CurrentLevel().height - 1) return CreateInColumn(cell);
        if (fill == Fill::First && grid.GetFlow().IsClear(index)) return Create(grid.GetTilePos(cell));
        return CreateBehindClouds(cell.x);
    }

    /// A cell holds one carpet or cover, and that is found only in the cell's slot.
    bool CreateOnLayer(TileLayer layer, Cell cell) {
        PuzzleTileGrid& grid = mBoard.Grid();
        if (grid.FindLyingIn(layer, cell) || !grid.CreateTileFromIndex(cell, mRecord.blockID, 0, Fx::Hidden))
            return false;
        ++mSpawnedCount;
        return true;
    }

    /// In the cell itself, else further down, else further up, but never past a hole or a fixed piece. So a cell that
    /// the group names several times gets a stack.
    bool CreateInColumn(Cell cell) {
        const FlowGrid& ground = mBoard.Grid().GetFlow().Grid();
        const auto isOpen = [&](int row) { return ground.IsOpen(ground.CellAt(cell.x, row)); };
        int row = cell.y;
        for (; isOpen(row); ++row) {
            if (CreateIn({cell.x, row})) return true;
        }
        if (row == ground.height) return CreateBehindClouds(cell.x);
        for (row = cell.y - 1; isOpen(row); --row) {
            if (CreateIn({cell.x, row})) return true;
        }
        return false;
    }

    /// In an empty cell, or in place of a plain colour block.
    bool CreateIn(Cell cell) {
        PuzzleTileGrid& grid = mBoard.Grid();
        if (grid.GetFlow().IsClear(mBoard.CurrentLevel().GetCoord(cell.x, cell.y)))
            return Create(grid.GetTilePos(cell));

        ColorBlock* old = AsColorBlock(grid.FindLyingIn(TileLayer::Center, cell));
        Tile* made = old && GivesWay(*old) ? Create(old->GetPosition()) : nullptr;
        if (!made) return false;
        if (Body* body = made->RigBody()) body->SetVelocity(old->RigBody()->Velocity());
        else made->SetPosition(grid.GetTilePos(cell), Tile::Coord::Keep);
        made->PlaySpawn(Fx::Hidden);
        grid.RemoveTile(*old);
        old->Reset();
        return true;
    }

    /// Whether the player loses nothing but a colour when this block goes.
    bool GivesWay(const ColorBlock& block) const {
        const bool isClaimed = block.HasFlag(TileFlags::Matching) || block.HasFlag(TileFlags::ExplodeLocked);
        return block.BlockID() != mRecord.blockID && block.RigBody() && !isClaimed && block.CurrentShield() == 0 &&
               !block.IsValidCollectEvent() && !block.IsExistUpperTile();
    }

    bool CreateBehindClouds(int column) {
        Flow& flow = mBoard.Grid().GetFlow();
        const std::optional<Vec2> entry = flow.NextEntry(mBoard.Dice(), std::array{column});
        return Create(entry ? *entry : flow.ClearPlaceBelow(column));
    }

    Tile* Create(Vec2 position) {
        Tile* tile = mBoard.Grid().CreateTileFromIndex(position, mRecord.blockID, 0, Fx::Hidden);
        if (tile) ++mSpawnedCount;
        return tile;
    }

    const AssignmentLevelSpawner& mRecord;
    std::vector<int> mCells;
    int mSpawnedCount = 0;
};

const SpawnerKind<AssignmentLevelSpawner, AssignmentSpawner> kKind;

} // namespace
} // namespace game
