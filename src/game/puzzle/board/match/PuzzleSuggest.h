#pragma once

#include "engine/core/Routine.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/match/Groups.h"
#include "game/tables/RowRef.h"

namespace game {

struct BlockMatchData;

/// A group that a tap would pop or combine. It holds until the next search.
struct SuggestMatch {
    std::span<const Ref<Tile>> matchTiles;
    RowRef<BlockMatchData> matchData; ///< Null for two or three blocks, and for obstacles.

    bool IsContain(const Tile& tile) const;
};

/// Knows the moves of a board, marks them, and tells the stage whether there is one. A group counts while one of its
/// pieces lies in play, however many more are hidden.
class PuzzleSuggest {
public:
    explicit PuzzleSuggest(PuzzleBoard& board) : mBoard(board) {}

    /// Searches and marks at once, and again until the blocks have come to rest.
    void StartSuggestedMatch();
    void StopSuggestedMatch() { mRoutines.StopAll(); }
    /// Forgets the groups, and takes their marks away.
    void ClearSuggestedMatch();
    /// Searches without marking.
    void DetectPossibleSwaps();
    /// Searches and marks, once, and tells nobody.
    void MarkPossibleSwaps();

    /// Whether the last search found any move.
    bool IsPossibleRandomMatch() const;
    const SuggestMatch* FindPossibleBlockMatch(const Tile& tile) const;
    /// The groups of colour blocks, or of obstacles that can match.
    const std::vector<SuggestMatch>& GetMatchableBlockSwaps() const { return mBlockSwaps; }
    /// In each of these groups a special block comes first, then those beside it with which it combines.
    const std::vector<SuggestMatch>& GetMatchableSpecialSwaps() const { return mSpecialSwaps; }
    /// The pieces that go off alone when tapped.
    const TileList& PossibleSpecialBlocks() const { return mSpecialBlocks; }

    bool HasMovingMatchTiles() const;

private:
    Routine HighlightRandomMatchAsync();
    void TellStage();
    bool HasRisingTiles() const;
    void RememberStripes();
    void GatherPieces();
    void AddGroup(std::span<const int> group);
    void AddSpecial(int piece);
    bool IsInPlay(int piece) const;
    std::span<const Ref<Tile>> MembersFrom(size_t first) const { return std::span(mMembers).subspan(first); }

    PuzzleBoard& mBoard;
    RoutineOwner mRoutines;
    std::vector<SuggestMatch> mBlockSwaps;
    std::vector<SuggestMatch> mSpecialSwaps;
    TileList mSpecialBlocks;
    TileList mMembers;                 ///< Of all groups, one after the other.
    std::optional<Deadline> mPatience; ///< Runs while there is no move.

    // Kept so that a search allocates nothing.
    std::vector<std::pair<Ref<Tile>, RowRef<BlockMatchData>>> mFormerStripes;
    std::vector<Tile*> mPieces;
    std::vector<Vec2> mPlaces;
    std::vector<int> mKinds;
    NeighbourTable mNeighbours;
    GroupFinder mFinder;
};

/// Whether the match table lets a group of so many colour blocks be tapped.
bool IsPoppableSize(int count);

} // namespace game
