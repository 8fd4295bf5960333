/*
 * Turns a suggested group and the tapped tile into a match, with its tiles, block numbers, centre
 * and the data from the match tables. The tapped tile goes in first, and `tileIndies` keeps the
 * order of `tiles`, so IsColorMatch judges by the tapped block.
 */
#include "game/puzzle/board/match/BoardMatch.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

Vec2 NearestUncoveredPlace(const TileList& tiles, Vec2 point) {
    std::optional<Vec2> nearest;
    for (const Ref<Tile> tile : tiles) {
        const Vec2 place = tile->GetPosition();
        if (tile->IsExistUpperTile()) continue;
        // On a tie the earlier tile wins. If all tiles are covered, the given point itself is
        // returned.
        if (!nearest || Distance(place, point) < Distance(*nearest, point)) nearest = place;
    }
    return nearest.value_or(point);
}

} // namespace

BoardMatch BoardMatch::From(const SuggestMatch& group, Tile& tapped) {
    BoardMatch match;
    match.matchType = BlockMatchType::Count;
    match.tiles.emplace_back(tapped);
    // Adds the group's tiles without repeating the tapped one, so the count below is right.
    AddRangeNotContains(match.tiles, group.matchTiles);
    match.matchCounts = static_cast<int>(match.tiles.size());
    for (const Ref<Tile> tile : match.tiles) match.tileIndies.push_back(tile->BlockID());
    match.center = NearestUncoveredPlace(match.tiles, tapped.GetPosition());

    if (group.matchData) {
        match.matchIndex = group.matchData->index;
        match.priority = group.matchData->priority;
        match.sound = group.matchData->sound;
        // The lookup receives the match itself, so it comes after the other fields are filled.
        if (const auto block = GameTableManager::Instance()->GetMatchBlockData(match)) match.matchBlock = block->index;
    }
    return match;
}

bool BoardMatch::IsColorMatch() const {
    const RowRef<BlockData> block = BlockTables::GetBlockData(tileIndies.front());
    return block && block->type == BlockType::Normal && block->sub >= BlockSubType::Blue &&
           block->sub <= BlockSubType::Black;
}

} // namespace game
