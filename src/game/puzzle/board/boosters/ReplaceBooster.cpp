/*
 * Decides which pieces change and into what, then gives the board the pairs. `Add` is the one
 * place that extends `mTargets` and `mNewBlocks`, and it extends both, so `Resolve` can pair them
 * by index. Nothing empties them: a second `SetResolveData` adds to the first.
 */
#include "game/puzzle/board/boosters/ReplaceBooster.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

/// All that the piece could become.
std::vector<int> ChoicesFor(const Tile& tile, const ReplaceData& data) {
    std::vector<int> choices = data.actionId;
    // Given ids come first, and the types matter only without them. If neither applies, the list
    // stays empty and `Add` leaves the piece alone.
    if (const BlockType type = tile.GetBlockType(); choices.empty() && Contains(data.replaceTypeArray, type)) {
        choices = type == BlockType::Normal ? tile.Board().CurrentLevel().GetAvailableColorIndies()
                                            : BlockTables::GetBlockIndexByType(type);
        // Only a list drawn up by type loses the piece's own block, so that the piece really
        // changes.
        std::erase(choices, tile.BlockID());
    }
    std::erase(choices, 0);
    return choices;
}

} // namespace

void ReplaceBooster::SetResolveData(PuzzleBoard& board, const ReplaceData& data, int effectIndex) {
    mChangeFx = effectIndex;
    for (const Ref<Tile> tile : data.tiles) {
        if (tile && tile->IsCenterLayer()) Add(board, data, tile);
    }

    TileList candidates;
    for (const int blockID : data.blockIndex) AddRangeNotContains(candidates, CollectTopLayerTilesByID(board, blockID));
    RemoveRange(candidates, mTargets);
    // Given tiles count towards the number: with a `replaceCount` of 5 and two of them accepted,
    // three are drawn. A piece with no choice does not lengthen `mTargets`, so another is drawn in
    // its place while candidates last.
    while (std::ssize(mTargets) < data.replaceCount && !candidates.empty())
        Add(board, data, TakeRandomItem(candidates, board.Dice()));
}

void ReplaceBooster::Add(PuzzleBoard& board, const ReplaceData& data, Ref<Tile> tile) {
    const int blockID = GetRandomItem(ChoicesFor(*tile, data), board.Dice());
    // 0 can only mean that there was no choice, as `ChoicesFor` strikes it from the list.
    if (blockID == 0) return;
    tile->SetDamageEffect(mChangeFx);
    mNewBlocks.push_back(blockID);
    mTargets.push_back(tile);
}

void ReplaceBooster::Resolve(PuzzleBoard& board, Callback callback) const {
    std::vector<TileReplacement> replacements;
    for (size_t i = 0; i < mTargets.size(); ++i) replacements.push_back({mTargets[i], mNewBlocks[i]});
    if (!replacements.empty())
        board.ReplaceGeneratedBooster(std::move(replacements), kDelay, std::move(callback), mChangeFx);
    else if (callback) callback();
}

} // namespace game
