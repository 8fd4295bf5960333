/*
 * Decides when a wave of climbers is due and which columns it enters. After a player's move it
 * weighs the turns since the last wave and the climbers on the board, then tries the columns of
 * its group in random order. Climbers report back when they are destroyed, and once the list is
 * empty the count of turns starts again.
 */
#include "game/puzzle/blocks/climbers/ClimbBlockSpawner.h"

#include "engine/core/Log.h"
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/climbers/ClimbHeadBlock.h"
#include "game/puzzle/blocks/climbers/ClimbHookIcon.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

const SpawnerKind<ClimbLevelSpawner, ClimbBlockSpawner> kKind;

/// So that nothing loads when a wave comes or falls.
void AllocSpawnBlockPool(PuzzleTileGrid& grid, int blockID) {
    const RowRef<BlockData> climber = BlockTables::GetBlockData(blockID);
    if (!climber) return;
    grid.GetTilePools().AddPool(climber->poolCount, ClimbHookIcon::kResource);
    // The second row is the rope that the climber names by refID, so both kinds are pooled ahead.
    for (const RowRef<BlockData>& row : {climber, BlockTables::GetBlockData(climber->refID)}) {
        if (!row) continue;
        grid.GetTilePools().AddPool(row->poolCount, row->resource);
        grid.GetFXPools().AddPoolsOf(*row);
    }
}

} // namespace

ClimbBlockSpawner::ClimbBlockSpawner(PuzzleBoard& board, const ClimbLevelSpawner& record)
    : DynamicBlockSpawner(board, record), mLevelSpawner(record) {
    AllocSpawnBlockPool(board.Grid(), record.blockID);
    // This first wave skips the test of IsAvailable, but still keeps to the limit and to free
    // columns.
    if (record.isStarted) board.Events().Add<LevelLoadedEvent, &ClimbBlockSpawner::CreateTilesWasRearranged>(*this);
    board.Events().Add<LevelRearrangePostEvent, &ClimbBlockSpawner::OnLevelPostRearranged>(*this);
}

bool ClimbBlockSpawner::IsAvailable() const {
    if (!mClimbBlocks.empty() || mBoard.IsStageEnd() || mBoard.CurrentlyAwarding() || !HasRoom()) return false;
    // With a wait of 3 and a last wave at turn 10, the next is due from turn 13.
    return mBoard.CurrentTurnAccumulNumber() - mLastSpawnTurnNumber >= mLevelSpawner.spawnTurnCount;
}

bool ClimbBlockSpawner::HasRoom() const {
    return std::ssize(CollectTilesByID(mBoard, mLevelSpawner.blockID, IdKind::Block)) <
           mLevelSpawner.activityLimitCount;
}

void ClimbBlockSpawner::OnLevelPostRearranged(Mover mover) {
    if (mover != Mover::Player || !IsAvailable()) return;
    CreateTilesWasRearranged();
    // Set even if no column was free, so a failed try also costs a full wait.
    mLastSpawnTurnNumber = mBoard.CurrentTurnAccumulNumber();
}

void ClimbBlockSpawner::CreateTilesWasRearranged() {
    PuzzleTileGrid& grid = mBoard.Grid();
    std::vector<int> cells(GetGroupRanges().begin(), GetGroupRanges().end());
    ShuffleRandom(cells, mBoard.Dice());
    for (const int cell : cells) {
        // Asked again in each round, since every climber just made counts towards the limit.
        if (!HasRoom()) return;
        const int x = grid.CellOf(cell).x;
        // Two cells of the group may share a column. The second is then refused, because the first
        // climber's rope hangs there.
        const std::optional<Column> column = GetSpawnableTileColumn(x);
        if (!column) continue;
        Tile* made = grid.CreateTileFromIndex(Cell{x, column->bottom}, mLevelSpawner.blockID, 0, Fx::Hidden);
        auto* climber = dynamic_cast<ClimbHeadBlock*>(made);
        if (!climber) return LogError("Block {} can't climb.", mLevelSpawner.blockID);
        mClimbBlocks.emplace_back(climber);
        climber->Enter(*this, column->top);
        if (std::ssize(mClimbBlocks) >= mLevelSpawner.spawnTileCount) return;
    }
}

std::optional<ClimbBlockSpawner::Column> ClimbBlockSpawner::GetSpawnableTileColumn(int x) const {
    const Level& level = mBoard.CurrentLevel();
    Column column{.top = level.GetFirstColumn(x), .bottom = level.height - 1};
    // A column without cells ends here. The search for the bottom row below needs at least one
    // cell to stop at.
    if (column.top < 0) return std::nullopt;
    while (level.IsHole(x, column.bottom)) --column.bottom;
    for (int y = column.top; y <= column.bottom; ++y) {
        if (level.IsHole(x, y) || mBoard.Grid().FindLyingIn(TileLayer::Upper, {x, y})) return std::nullopt;
        const Tile* behind = mBoard.Grid().FindLyingIn(TileLayer::Center, {x, y});
        if (behind && behind->IsHoleLike()) return std::nullopt;
    }
    return column.bottom > column.top ? std::optional(column) : std::nullopt;
}

void ClimbBlockSpawner::OnBlockDestory(const Tile& climber) {
    std::erase(mClimbBlocks, &climber);
    if (mClimbBlocks.empty()) mLastSpawnTurnNumber = mBoard.CurrentTurnAccumulNumber();
}

void ClimbBlockSpawner::ApplyGravityWaitAsync(const Tile& climber) {
    // Only the last in the list starts the gravity, so one wave doesn't start it several times. If
    // that climber is destroyed, the one before it takes over.
    if (!mClimbBlocks.empty() && mClimbBlocks.back() == &climber) mBoard.StartApplyGravityWaitAsync();
}

} // namespace game
