/*
 * Estimates what it is worth to hit each tile of a board. The constructor walks the obstacles and
 * partitions of the current phase, lists those that can be hit, and lets Consider add extra worth
 * to whichever tiles matter to them, often others than the obstacle itself. Worth then joins that
 * extra to a base value, which depends on whether an unfinished goal wants the tile. The extras
 * are keyed by the tile's address and worked out once, so they describe the board as it was then.
 */
#include "simulator/Stakes.h"

#include "game/puzzle/blocks/bosses/PatrolBossBlock.h"
#include "game/puzzle/blocks/chains/ChainLockBlock.h"
#include "game/puzzle/blocks/climbers/ClimbHeadBlock.h"
#include "game/puzzle/blocks/trains/TrainBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/tables/lookups/BlockTables.h"

namespace simulator {
namespace {

constexpr float kGoalBlock = 1;
constexpr float kHitOnGoalObstacle = 4;
constexpr float kHitOnOtherObstacle = 1;
// Small enough to break ties: fifty such blocks weigh as much as one goal block.
constexpr float kAnyBlock = 0.02f;

// On top of those, for a piece that ...
/// ... stands between a goal and its end.
constexpr float kInTheWay = 3;
/// ... lies over a balloon.
constexpr float kOverABalloon = 5;
/// ... lies beside such a piece, which may find a partner in what rises next.
constexpr float kBesideItsWay = 0.5f;
/// ... sets off more, or heals if it is left alone.
constexpr float kWorthAnotherHit = 2;
/// ... takes only certain colours, which seldom lie beside it.
constexpr float kRareChance = 6;
/// ... can end the stage with its next move; half of that a move before, and so on.
constexpr float kThreat = 16;

// StateChange tiles pass without the Destructable flag. Others need it, and besides that must
// answer to a neighbouring or overlapping blast of some colour, or to a general one.
bool CanBeHit(const Tile& tile) {
    if (tile.GetBlockSubType() == BlockSubType::StateChange) return true;
    const BlockData& row = tile.TileData();
    const bool answers = row.nearExplodeMatch != BlockColor::None || row.overlapExplodeMatch != BlockColor::None;
    return tile.HasFlag(TileFlags::Destructable) && (answers || tile.IsGeneralExplode());
}

// One move or less gives the full 16, two give 8, four give 4. The floor of 1 also keeps a count
// of 0 from dividing by zero.
float ThreatIn(int moves) {
    return kThreat / static_cast<float>(std::max(moves, 1));
}

} // namespace

Stakes::Stakes(PuzzleBoard& board, const GameState& state) : mBoard(board), mGrid(board.Grid()), mState(state) {
    for (const TileLayer layer : kAllLayers) {
        for (const Ref<Tile>& tile : mGrid.GetTileLayer(layer)) {
            if (!GetAvailableTile(tile) || !tile->IsInCurrentPhase()) continue;
            if (tile->GetBlockType() != BlockType::Obstacle && !tile->IsPartition()) continue;
            if (CanBeHit(*tile)) mObstacles.push_back(tile);
            // Considered even if it can't be hit, since it may raise the worth of other tiles.
            Consider(*tile);
        }
    }
}

float Stakes::Worth(const Tile& tile) const {
    const auto found = mExtra.find(&tile);
    const float extra = found == mExtra.end() ? 0 : found->second;
    // Ordinary blocks get a base even if nothing raised them: a goal block over a balloon comes to
    // 1 + 5 = 6, any other to 5.02.
    if (tile.GetBlockType() != BlockType::Obstacle && !tile.IsPartition())
        return extra + (IsWanted(tile) ? kGoalBlock : kAnyBlock);
    // The extra is dropped here too, so raising a tile that can't be destroyed or is stalled has
    // no effect. The flag is asked again because CanBeHit lets StateChange tiles through without
    // it.
    if (!CanBeHit(tile) || !tile.HasFlag(TileFlags::Destructable) || tile.IsStalled()) return 0;
    return extra + (IsWanted(tile) ? kHitOnGoalObstacle : kHitOnOtherObstacle);
}

bool Stakes::IsWanted(const Tile& tile) const {
    const CollectBlockGoal* goal = mState.TryGoalCollectable(tile);
    return goal && !mState.IsComplete(*goal);
}

// For a block that isn't on the board yet, such as what a wrapping holds. Goals name the base id,
// so variants of a block count alike. An id without a row is not wanted.
bool Stakes::IsWanted(int blockID) const {
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockID);
    return block && std::ranges::any_of(mBoard.CurrentLevel().goals, [&](const auto& each) {
               const auto* goal = each->template As<CollectBlockGoal>();
               return goal && goal->collect == block->baseID && !mState.IsComplete(*goal);
           });
}

// Ignores null, so callers can pass on what a lookup found without a check. Raises add up when a
// tile matters for several reasons.
void Stakes::Raise(const Tile* tile, float worth) {
    if (tile) mExtra[tile] += worth;
}

void Stakes::RaiseWayUp(const Tile& balloon) {
    const Cell own = mGrid.NearestCell(balloon.GetPosition());
    Raise(mGrid.FindLyingIn(TileLayer::Upper, own), kInTheWay);
    // Row 0 is the top: for a balloon at column 3, row 4, it goes through rows 3 to 0, and the
    // blocks beside the way are in columns 2 and 4.
    for (Cell cell{own.x, own.y - 1}; cell.y >= 0; --cell.y) {
        Raise(mGrid.FindLyingIn(TileLayer::Row, cell), kInTheWay);
        Raise(mGrid.GetTopLayerTile(cell), kOverABalloon);
        for (const int side : {-1, 1})
            Raise(mGrid.FindLyingIn(TileLayer::Center, {cell.x + side, cell.y}), kBesideItsWay);
    }
}

void Stakes::Consider(const Tile& tile) {
    using enum BlockSubType;
    const Level& level = mBoard.CurrentLevel();
    switch (tile.GetBlockSubType()) {
    case GoalCollect:
        if (IsWanted(tile)) RaiseWayUp(tile);
        break;
    case PieceCollect:
        for (const int index : tile.CollectRanges()) {
            const Tile* carpet = mGrid.FindLyingIn(TileLayer::Lower, mGrid.CellOf(index));
            const Tile* over = mGrid.FindLyingIn(TileLayer::Center, mGrid.CellOf(index));
            Raise(carpet, kInTheWay);
            // An obstacle over a piece of carpet that is still there shields it, so it gains as
            // well. Ordinary blocks over the carpet gain nothing here.
            if (carpet && over && over->GetBlockType() == BlockType::Obstacle) Raise(over, kInTheWay);
        }
        break;
    case MoveCollect: Raise(mGrid.FindLyingIn(TileLayer::Upper, tile.GetCell()), kInTheWay); break;
    case Wrapped: Raise(&tile, IsWanted(tile.TileData().cloneBlockID) ? kInTheWay : 0); break;
    case RecoveryStep:
        // The fewer hits it has had, the more it gains: with a transitionStep of 4 that is 6 when
        // fresh, 4 after one hit and 0 after three.
        Raise(&tile, kWorthAnotherHit * static_cast<float>(tile.TileData().transitionStep - 1 - tile.GetHitCount()));
        break;
    case MultiColor: Raise(&tile, kRareChance); break;
    case TrainRailItem: Raise(&tile, kInTheWay); break;
    case GeneralTrainHead:
    case ExpressTrainHead: {
        const auto& train = static_cast<const TrainBlock&>(tile);
        const std::optional<Cell> next = train.GetWaypoint(train.GetCoordToWaypoint().value_or(0) + 1);
        // A stalled train is itself worth 0, so the stake goes to what lies on its next waypoint.
        if (next && train.IsStalled()) Raise(mGrid.GetTopLayerTile(*next), kInTheWay);
        break;
    }
    case ChainHolder:
        // The anchor is read from the level's own data at the holder's place, and a negative one
        // means there is none. What lies on top of the anchor's cell gains.
        if (const auto* chain = dynamic_cast<const ChainHolderTile*>(level.GetTile(TileLayer::Center, tile.GetCoord()));
            chain && chain->linkAnchor >= 0)
            Raise(mGrid.GetTopLayerTile(mGrid.CellOf(chain->linkAnchor)), kInTheWay);
        break;
    case ChainLock:
        // Each tile on top that the lock wants gains: 1 for an ordinary block, 3 for anything
        // else, which has to be broken for it.
        for (const Ref<Tile> key : mGrid.GetTopLayerTiles(mBoard.GetCurrentPhaseNum())) {
            if (static_cast<const ChainLockBlock&>(tile).Wants(*key))
                Raise(key.Get(), key->GetBlockType() == BlockType::Normal ? kGoalBlock : kInTheWay);
        }
        break;
    case ClimbHead: {
        const int rows = static_cast<const ClimbHeadBlock&>(tile).GetColumnBetweenCount();
        // With 2 rows to go and an intervalTurn of 2 there are 4 moves left, a threat of 4. Half
        // of it, 2, goes to the upper tile in each of three cells: the head's own and the two
        // above it.
        const float threat = ThreatIn(rows * tile.TileData().intervalTurn);
        for (int row = 0; row <= rows; ++row)
            Raise(mGrid.FindLyingIn(TileLayer::Upper, {tile.GetCell().x, tile.GetCell().y - row}), threat / 2);
        break;
    }
    case PatrolMob:
        // The crab is a goal, and harmless; the others can only be held up.
        if (!IsWanted(tile))
            Raise(&tile, ThreatIn(tile.Distance(static_cast<const PatrolBossBlock&>(tile).GoalPoint())));
        break;
    default:
        // Other obstacles gain if they explode in the general way.
        if (tile.TileData().explodeType == ExplodeType::General) Raise(&tile, kWorthAnotherHit);
    }
}

} // namespace simulator
