#pragma once

// For rules that find several matches at once. Our board resolves only the group that was tapped.

#include "game/puzzle/board/match/BoardMatch.h"

#include <span>

namespace game {

using MatchList = std::vector<BoardMatch>;

/// The match takes the place of all that share a tile with it, unless one of them has the same priority or a higher
/// one.
void AddMatch(MatchList& to, const BoardMatch& match);
/// Adds each in turn; an empty list takes them all as they are.
void AddMatches(MatchList& to, std::span<const BoardMatch> matches);

struct SortedMatches {
    MatchList plain;
    MatchList special; ///< These merge into a special block.
};
SortedMatches SortMatches(std::span<const BoardMatch> matches);

namespace SwapSpecialMatchDetector {

/// The pairs of special blocks that lie side by side and meet a recipe, row by row, each block in one pair at most.
MatchList DetectMatches(const PuzzleBoard& board);

} // namespace SwapSpecialMatchDetector
} // namespace game
