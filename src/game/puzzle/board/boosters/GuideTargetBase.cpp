/*
 * Judges from flags, layers and covers whether a piece is worth aiming at and how many blows it
 * takes. It keeps no state. The two cost functions call each other up the stack, and each piece
 * adds its own blows to those of its covers.
 */
#include "game/puzzle/board/boosters/GuideTargetBase.h"

#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game::GuideTargetBase {
namespace {

bool IsUnclaimed(const Tile& tile) {
    return tile.IsAvailable() && !tile.HasFlag(TileFlags::Matching) && !tile.HasFlag(TileFlags::ExplodeLocked);
}

} // namespace

bool AvaliaveTargetTile(const Tile& tile) {
    if (!IsUnclaimed(tile)) return false;
    const Tile* cover = GetHighestCover(tile);
    switch (tile.LayerType()) {
    case TileLayer::Upper: return true;
    // A block that lies bare needs no more than to be free and not stalled. Under a cover, that
    // cover must be unclaimed too and take part in matches.
    case TileLayer::Center: return !tile.IsStalled() && (!cover || (cover->IsMatchCheck() && IsUnclaimed(*cover)));
    case TileLayer::Lower:
        return cover && cover->IsCenterLayer() && IsUnclaimed(*cover) &&
               (cover->GetBlockType() == BlockType::Normal || IsSpecialBlock(cover->TileData()));
    default: return false;
    }
}

bool IsDontTargeting(const Tile& tile) {
    return !IsUnclaimed(tile) || !tile.IsInCurrentPhase() || !tile.IsGeneralExplode() ||
           IsSpecialBlock(tile.TileData()) || tile.GetBlockSubType() == BlockSubType::MultiColor ||
           (tile.IsGroupTile() && tile.GetTransitionRemainStep() == 0);
}

Tile* GetHighestCover(const Tile& tile) {
    // A block has only one layer above it, and has long left its own cell.
    return tile.IsCenterLayer() ? tile.GetExistUpperTile() : tile.GetExistUpperTile(Tile::Cover::Highest);
}

std::optional<int> GetExplodeCostRecursive(const Tile& tile) {
    if (!tile.HasFlag(TileFlags::Destructable)) return std::nullopt;
    return GetExplodeCostRecursiveNoneCheckDestructable(tile);
}

std::optional<int> GetExplodeCostRecursiveNoneCheckDestructable(const Tile& tile) {
    if (IsSpecialBlock(tile.TileData()) || (tile.IsGroupTile() && !tile.HasFlag(TileFlags::GroupMember)))
        return std::nullopt;
    // The last blow comes on top of the hit count, so a piece with a count of 1 takes 2.
    const int blows = tile.GetHitCount() + 1;
    const Tile* cover = tile.GetExistUpperTile();
    if (!cover) return IsBossBlock(tile.TileData()) ? 0 : blows;
    const std::optional<int> above = GetExplodeCostRecursive(*cover);
    // An empty optional compares as less than 0, so both "none" and a boss's 0 pass down the stack
    // unchanged. A cover that costs 2 over a piece with a hit count of 0 gives 2 + 1 = 3.
    return above > 0 ? *above + blows : above;
}

} // namespace game::GuideTargetBase
