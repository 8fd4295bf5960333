/*
 * Gathers targets in two passes: first what a blow would strike at each given tile, then random
 * draws from the wanted families. Both passes write to `mTargets`, and their order matters because
 * the second leaves out what the first has put there.
 */
#include "game/puzzle/board/boosters/DartBooster.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/GuideTargetBase.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

void DartBooster::SetResolveData(PuzzleBoard& board, const TileList& tiles, std::span<const int> blockIndex,
                                 int explodeCount, int effectIndex) {
    // Two pieces under one cover hit it twice.
    for (const Ref<Tile> tile : tiles) AddNotNull(mTargets, GetSkillExplodeTile(tile, ExplodeType::General));

    TileList candidates = FindCandidates(board, blockIndex);
    // Given tiles count towards the number but are not cut down to it. With an `explodeCount` of
    // 3, two given targets leave room for one draw, and four leave room for none.
    while (std::ssize(mTargets) < explodeCount && !candidates.empty())
        mTargets.push_back(TakeRandomItem(candidates, board.Dice()));
    for (const Ref<Tile> target : mTargets) target->SetDamageEffect(effectIndex);
}

TileList DartBooster::FindCandidates(const PuzzleBoard& board, std::span<const int> blockIndex) const {
    TileList candidates;
    for (const int blockID : blockIndex) {
        for (const Ref<Tile> tile : CollectTilesByID(board, blockID, IdKind::Family)) {
            if (!GuideTargetBase::AvaliaveTargetTile(*tile)) continue;
            Tile* target = GetSkillExplodeTile(tile, ExplodeType::General);
            // The group test is made on what would be struck, which may be a cover, and not on the
            // piece that was searched for.
            if (!target || (target->IsGroupTile() && target->GetTransitionRemainStep() == 0)) continue;
            if (!Contains(mTargets, target)) AddIfNotContains(candidates, target);
        }
    }
    return candidates;
}

} // namespace game
