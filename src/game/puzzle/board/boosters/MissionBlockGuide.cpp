/*
 * Fills one target list from several sources in turn until it holds the number asked for. A step
 * gathers candidates either as a plain list or in a map keyed by blows, and `TakeCheapest` and
 * `TakeAny` move them into `mTargetList`, which the steps share. Cost thus decides only within a
 * step: an expensive mission block still comes before a cheap obstacle. Among equals the board's
 * dice decide.
 */
#include "game/puzzle/board/boosters/MissionBlockGuide.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/GuideTargetBase.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

using namespace GuideTargetBase;

namespace {

/// The row of explosion ranges for what lies around an item on its way to a goal post.
constexpr int kGoalCollectOverlapRange = 5141;

bool CanBeHit(const Tile& tile) {
    return tile.HasFlag(TileFlags::Destructable) && AvaliaveTargetTile(tile);
}

Tile& TopOf(Tile& tile) {
    Tile* cover = GetHighestCover(tile);
    return cover ? *cover : tile;
}

/// Enters the top of the tile's stack, at the cost of the whole stack.
void EnterStack(Tile& tile, std::map<int, TileList>& costs) {
    // The tile itself may be unbreakable, but the piece on top must be breakable and free. A tile
    // with a hit count of 0 under a cover with a hit count of 1 enters the cover at cost 3.
    if (IsDontTargeting(tile)) return;
    const std::optional<int> cost = GetExplodeCostRecursiveNoneCheckDestructable(tile);
    if (Tile& top = TopOf(tile); cost && CanBeHit(top)) costs[*cost].emplace_back(top);
}

} // namespace

// The answer refers to a member, so the next call overwrites it.
const TileList& MissionBlockGuide::FoundTargetBlock(int count) {
    using Guide = MissionBlockGuide;
    mCount = count;
    mTargetList.clear();
    for (const auto step : {&Guide::GetBossBlock, &Guide::GetMissionBlock, &Guide::GetChainLockBlockTarget,
                            &Guide::GetGoalCollectBlock, &Guide::GetRandomObstacleBlock, &Guide::GetRandomColorBlock}) {
        // A count of 0 is full from the start: no step runs, and the list stays empty.
        if (!IsFull()) (this->*step)();
    }
    return mTargetList;
}

void MissionBlockGuide::GetBossBlock() {
    TileList bosses = mBoard.Grid().GetAvailableCenterTiles();
    std::erase_if(bosses, [](Ref<Tile> tile) {
        return !IsBossBlock(tile->TileData()) || IsDontTargeting(*tile) || tile->IsStun();
    });
    TakeAny(std::move(bosses));
}

void MissionBlockGuide::GetMissionBlock() {
    CostMap costs;
    const GameState& state = mBoard.CurrentPuzzleStage().CurrentScore();
    for (const CollectBlockGoal* goal : state.TryGoalCollectBlocks(GameState::Which::Incomplete)) {
        // With `isBase` the search takes in the whole family, otherwise just the one block.
        const IdKind kind = goal->isBase ? IdKind::Family : IdKind::Block;
        for (const Ref<Tile> tile : CollectTilesByID(mBoard, goal->collect, kind, mBoard.GetCurrentPhaseNum())) {
            // These items are left to `GetGoalCollectBlock`, which clears their way instead of
            // hitting them.
            if (tile->GetBlockSubType() == BlockSubType::GoalCollect) continue;
            if (tile->GetBlockSubType() == BlockSubType::PieceCollect) GetExplodeCostPieceCollectTile(*tile, costs);
            else if (tile->LayerType() == TileLayer::Lower) GetExplodeCostLowerTile(*tile, costs);
            else EnterStack(*tile, costs);
        }
    }
    TakeCheapest(costs);
}

void MissionBlockGuide::GetChainLockBlockTarget() {
    std::vector<int> keys;
    for (const Ref<Tile> lock : CollectTilesBySubType(mBoard, TileLayer::Center, BlockSubType::ChainLock)) {
        // What opens a lock stands in the level's record for its place, not in the tile. A cast
        // from null gives null, so a lock without a fitting record is skipped. Locks that want the
        // same block add one key between them.
        const LevelTile* record = mBoard.CurrentLevel().GetTile(lock->LayerType(), lock->GetCoord());
        const auto* lockRecord = dynamic_cast<const ChainLockTile*>(record);
        if (lockRecord && lock->IsInCurrentPhase()) AddIfNotContains(keys, lockRecord->collectBlock);
    }

    // One map serves all keys, so the cheapest piece wins whichever lock it opens.
    CostMap costs;
    for (const int key : keys) {
        for (const Ref<Tile> tile : CollectTilesByID(mBoard, key, IdKind::Family, mBoard.GetCurrentPhaseNum())) {
            if (tile->GetBlockSubType() != BlockSubType::PieceCollect) EnterStack(*tile, costs);
            else if (!IsDontTargeting(*tile)) GetExplodeCostPieceCollectTile(*tile, costs);
        }
    }
    TakeCheapest(costs);
}

void MissionBlockGuide::GetGoalCollectBlock() {
    CostMap costs;
    for (const Ref<Tile> item : CollectTilesBySubType(mBoard, TileLayer::Center, BlockSubType::GoalCollect)) {
        Tile* cover = GetHighestCover(*item);
        // A bare item is helped by hitting a neighbour: one piece in its way, drawn at random,
        // enters at cost 0 and so comes before covers that cost 1 or more. If nothing is in its
        // way, the item adds nothing.
        if (!cover) AddNotNull(costs[0], GetRandomItem(FindInTheWayOf(*item), mBoard.Dice()));
        else if (const std::optional<int> cost = GetExplodeCostRecursive(*cover)) costs[*cost].emplace_back(*cover);
    }
    TakeCheapest(costs);
}

void MissionBlockGuide::GetRandomObstacleBlock() {
    TileList obstacles = mBoard.Grid().GetTopLayerTiles(mBoard.GetCurrentPhaseNum());
    std::erase_if(obstacles, [](Ref<Tile> tile) {
        return tile->GetBlockType() != BlockType::Obstacle || IsDontTargeting(*tile) || !CanBeHit(*tile);
    });
    TakeAny(std::move(obstacles));
}

void MissionBlockGuide::GetRandomColorBlock() {
    TileList candidates;
    for (const Ref<Tile> block : mBoard.Grid().GetAvailableCenterTiles()) {
        if (GetMatchBlockColor(block) == BlockColor::None || IsDontTargeting(*block)) continue;
        const Tile* cover = GetHighestCover(*block);
        // Blocks under a breakable cover are passed over. Under an unbreakable one
        // `AvaliaveTargetTile` decides, and then the cover is entered in place of the block.
        if (cover && cover->HasFlag(TileFlags::Destructable)) continue;
        if (AvaliaveTargetTile(*block)) AddIfNotContains(candidates, TopOf(*block));
    }
    TakeAny(std::move(candidates));
}

/// What lies on the floor is cleared by hitting what lies on it.
void MissionBlockGuide::GetExplodeCostLowerTile(const Tile& lowerTile, CostMap& costs) const {
    using namespace OverlapBlockCollector;
    if (!lowerTile.HasFlag(TileFlags::Destructable)) return;
    for (const Ref<Tile> tile : Collect(mBoard, lowerTile.GetPosition(), kSameCellRange)) {
        if (IsDontTargeting(*tile) || !CanBeHit(*tile)) continue;
        // For an upper piece the count starts at the block beneath it, so that the whole stack is
        // paid for: a block and a cover with hit counts of 0 enter the cover at 2. An upper piece
        // with no block beneath it is dropped.
        const Tile* bottom = tile->LayerType() == TileLayer::Upper ? FindCenterTileOf(*tile) : tile.Get();
        if (const auto cost = bottom ? GetExplodeCostRecursive(*bottom) : std::nullopt) costs[*cost].push_back(tile);
    }
}

// The picture itself is not struck. Each index in its range names a cell, and the blows go to what
// lies on the floor piece there. One piece may enter the costs more than once this way, which does
// no harm because `TakeAny` drops repeats.
void MissionBlockGuide::GetExplodeCostPieceCollectTile(const Tile& picture, CostMap& costs) const {
    const PuzzleTileGrid& grid = mBoard.Grid();
    for (const int index : picture.CollectRanges()) {
        const Tile* lowerTile = GetAvailableTile(grid.GetTile(TileLayer::Lower, grid.CellOf(index)));
        if (lowerTile) GetExplodeCostLowerTile(*lowerTile, costs);
    }
}

/// The pieces beside the item and above it.
TileList MissionBlockGuide::FindInTheWayOf(const Tile& item) const {
    const PuzzleTileGrid& grid = mBoard.Grid();
    TileList found;
    for (const Ref<Tile> tile : OverlapBlockCollector::Collect(mBoard, item.GetPosition(), kGoalCollectOverlapRange)) {
        // Rows count downwards. For an item in row 4, a piece in row 5 is skipped, while those in
        // rows 3 and 4 remain. Both rows come from positions, so pieces on the move are judged by
        // where they are now.
        if (grid.NearestCell(tile->GetPosition()).y > grid.NearestCell(item.GetPosition()).y) continue;
        if (IsDontTargeting(*tile) || !tile->HasFlag(TileFlags::Destructable)) continue;
        // A block and its cover may both lie in range; both lead to the cover, which is entered
        // once.
        if (tile->IsCenterLayer()) AddIfNotContains(found, TopOf(*tile));
        else if (tile->LayerType() == TileLayer::Upper && FindCenterTileOf(*tile)) AddIfNotContains(found, tile);
    }
    return found;
}

const Tile* MissionBlockGuide::FindCenterTileOf(const Tile& tile) const {
    return mBoard.Grid().FindLyingIn(TileLayer::Center, tile.GetCell());
}

void MissionBlockGuide::TakeCheapest(const CostMap& costs) {
    // The map runs from low to high cost. With three places free, one tile at cost 1 and four at
    // cost 2, the first is taken and then two of the four at random. Once the list is full, the
    // remaining calls do nothing.
    for (const auto& [cost, tiles] : costs) TakeAny(tiles);
}

// The list is taken by value because drawing empties it. Each draw shortens it, so the loop ends
// even when what is drawn is already a target.
void MissionBlockGuide::TakeAny(TileList candidates) {
    while (!IsFull() && !candidates.empty()) AddIfNotContains(mTargetList, TakeRandomItem(candidates, mBoard.Dice()));
}

} // namespace game
