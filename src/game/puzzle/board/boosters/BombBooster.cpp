/*
 * Finds the pieces that a blast reaches and reserves them. The search only reads the board and
 * needs no booster, while `SetResolveData` keeps its result as the targets that `Resolve` later
 * passes to the board.
 */
#include "game/puzzle/board/boosters/BombBooster.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

TileList BombBooster::GetExplosiveArea(const PuzzleBoard& board, std::span<const Vec2> positions, int rangeID) {
    TileList area;
    for (const Vec2 position : positions) {
        for (const Ref<Tile> tile : OverlapBlockCollector::Collect(board, position, rangeID)) {
            const bool breaks = tile->HasFlag(TileFlags::Destructable) && tile->IsSkillExplode();
            // Ranges may overlap: a piece that two positions reach is entered once, at the first
            // of them.
            if (breaks && tile->IsInCurrentPhase() && !tile->IsExistUpperTile()) AddIfNotContains(area, tile);
        }
    }
    return area;
}

void BombBooster::SetResolveData(const PuzzleBoard& board, std::span<const Vec2> positions, int rangeID,
                                 int effectIndex) {
    mTargets = GetExplosiveArea(board, positions, rangeID);
    for (const Ref<Tile> tile : mTargets) {
        // A partition stays in `mTargets` and is passed on with the rest, but gets neither effect
        // nor lock.
        if (tile->IsPartition()) continue;
        tile->SetDamageEffect(effectIndex);
        tile->ExplodeLocked();
    }
}

} // namespace game
