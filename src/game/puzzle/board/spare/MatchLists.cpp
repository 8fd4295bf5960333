/*
 * Keeps lists of matches in which overlapping ones compete by priority, and finds pairs of special
 * blocks to fill such a list. DetectMatches walks the cells, PairOf builds a match for two
 * neighbours if a recipe exists, and AddMatch decides whether it enters the list. SortMatches
 * splits a list in two and keeps the order within each part.
 */
#include "game/puzzle/board/spare/MatchLists.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

std::optional<BoardMatch> PairOf(Tile* block, Tile* partner, const BlockMatchData& row) {
    // Comes before the pair is read, since DetectMatches passes null for a partner outside the
    // grid.
    if (!IsAvailableSpecialBlock(block) || !IsAvailableSpecialBlock(partner)) return std::nullopt;
    BoardMatch match;
    match.matchType = BlockMatchType::Swap;
    match.matchIndex = row.index;
    match.priority = row.priority;
    match.tiles = {block, partner};
    match.tileIndies = {block->BlockID(), partner->BlockID()};
    // The middle is the first block, unless that one is covered and its partner is not.
    match.center = (block->IsExistUpperTile() && !partner->IsExistUpperTile() ? partner : block)->GetPosition();
    // The lookup is given the match itself, so the tiles and their numbers are filled in before
    // it.
    const RowRef<BlockData> made = GameTableManager::Instance()->GetMatchBlockData(match);
    if (!made) return std::nullopt;
    match.matchBlock = made->index;
    return match;
}

} // namespace

void AddMatch(MatchList& to, const BoardMatch& match) {
    const auto overlaps = [&match](const BoardMatch& other) {
        return std::ranges::any_of(match.tiles, [&other](Ref<Tile> tile) { return Contains(other.tiles, tile); });
    };
    const auto prevails = [&](const BoardMatch& other) { return other.priority >= match.priority && overlaps(other); };
    // Refusal is settled before anything is erased. A match of priority 5 replaces overlapping
    // ones of 3 and 4, but against 3 and 5 it is refused and both stay.
    if (match.tiles.empty() || std::ranges::any_of(to, prevails)) return;
    std::erase_if(to, overlaps);
    to.push_back(match);
}

void AddMatches(MatchList& to, std::span<const BoardMatch> matches) {
    // Matches that overlap each other are all kept here, as nothing is compared.
    if (to.empty()) return to.assign(matches.begin(), matches.end());
    for (const BoardMatch& match : matches) AddMatch(to, match);
}

SortedMatches SortMatches(std::span<const BoardMatch> matches) {
    SortedMatches sorted;
    for (const BoardMatch& match : matches) (match.IsMatchCompleted() ? sorted.special : sorted.plain).push_back(match);
    return sorted;
}

MatchList SwapSpecialMatchDetector::DetectMatches(const PuzzleBoard& board) {
    const RowRef<BlockMatchData> row = GameTableManager::Instance()->GetSwapMatchData();
    const PuzzleTileGrid& grid = board.Grid();
    MatchList matches;
    for (int index = 0; row && index < board.CurrentLevel().GetTotalCount(); ++index) {
        const Cell cell = grid.CellOf(index);
        Tile* block = grid.FindLyingIn(TileLayer::Center, cell);
        // Looking only at the next column and the next row meets each pair once.
        for (const Cell beside : {Cell{cell.x + 1, cell.y}, Cell{cell.x, cell.y + 1}}) {
            Tile* partner = grid.IsInside(beside) ? grid.FindLyingIn(TileLayer::Center, beside) : nullptr;
            // All pairs carry the priority of the same row, so the earlier one wins: of A, B and C
            // side by side, A with B is kept and B with C is refused.
            if (const std::optional<BoardMatch> match = PairOf(block, partner, *row)) AddMatch(matches, *match);
        }
    }
    return matches;
}

} // namespace game
