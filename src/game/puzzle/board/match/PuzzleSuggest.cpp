/*
 * Searches the centre layer of the board for groups that a tap would pop, and for special blocks
 * that combine or go off alone. A search numbers the eligible tiles, builds the neighbour table
 * from their places and stores what it finds as views into one shared member list. A routine
 * repeats search, marks and report to the stage while blocks move. Each search first drops the
 * groups and marks of the one before, so spans and pointers handed out earlier end with it.
 */
#include "game/puzzle/board/match/PuzzleSuggest.h"

#include "engine/physics/Body.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

constexpr int kSmallestHintedGroup = 4;
constexpr float kSecondsBetweenSearches = 1;
constexpr float kPatienceSeconds = 5;

/// The rows for the line across and the line down, between which the table draws.
bool IsStripe(const RowRef<BlockMatchData>& row) {
    return row && (row->index == 2 || row->index == 3);
}

/// Colours are above `kLoner`, families of obstacles below it.
int KindOf(Tile& tile) {
    if (const ColorBlock* block = AsColorBlock(&tile)) return kLoner + 1 + static_cast<int>(block->GetColor());
    // The extra 1 keeps a `BaseID` of 0 apart from `kLoner`: 0 gives -1, and 7 or -7 gives -8.
    return dynamic_cast<ObstacleBlock*>(&tile) ? kLoner - 1 - std::abs(tile.BaseID()) : kLoner;
}

RowRef<BlockMatchData> DrawMatchData(BlockMatchType type, size_t count) {
    return GameTableManager::Instance()->GetMatchData(type, static_cast<int>(count));
}

void Mark(const std::vector<SuggestMatch>& groups) {
    for (const SuggestMatch& group : groups) {
        for (const Ref<Tile> tile : group.matchTiles) tile->OnSuggestSimbol(group.matchData);
    }
}

} // namespace

bool IsPoppableSize(int count) {
    // Below four the answer is yes without a look at the table, even for 0 or 1. From four on
    // there must be a row.
    return count < kSmallestHintedGroup || DrawMatchData(BlockMatchType::Count, count);
}

bool SuggestMatch::IsContain(const Tile& tile) const {
    return std::ranges::any_of(matchTiles, [&tile](Ref<Tile> member) { return member == &tile; });
}

void PuzzleSuggest::StartSuggestedMatch() {
    // Without this the former routine would go on searching beside the new one.
    StopSuggestedMatch();
    mRoutines.Start(HighlightRandomMatchAsync());
}

Routine PuzzleSuggest::HighlightRandomMatchAsync() {
    for (bool goesOn = true; goesOn;) {
        // While the board is awarding, the marks go and the routine ends. Another start is needed
        // to search again.
        if (mBoard.CurrentlyAwarding()) co_return ClearSuggestedMatch();
        MarkPossibleSwaps();

        // Taken before the wait: blocks that moved during this search earn another one, even if
        // they settle meanwhile. So the last search sees a board that was at rest.
        const bool wasMoving = HasMovingMatchTiles();
        TellStage();

        // The next good group shall be seen the moment that the blocks arrive.
        const Deadline next = Clock::Get().After(kSecondsBetweenSearches, Time::Game);
        co_await NextFrame();
        const bool wasRising = wasMoving && HasRisingTiles();
        // Waits for the full second, unless fast blocks were seen and have all slowed down before
        // that.
        co_await Until([&] { return Clock::Get().Reached(next) || (wasRising && !HasRisingTiles()); });
        goesOn = wasMoving || HasMovingMatchTiles();
    }
}

void PuzzleSuggest::TellStage() {
    if (IsPossibleRandomMatch()) {
        UIEvent::SendExpression(ExpressionAni::SUGGEST);
        return mBoard.CurrentPuzzleStage().SuggestedMatch();
    }
    // Blocks that are still on their way may yet meet. But one that never comes to rest must not hang the round.
    if (!mPatience) mPatience = Clock::Get().After(kPatienceSeconds, Time::Game);
    // The patience is set once and kept over later searches, so its five seconds count from the
    // first report without a move. Until then only a resting board counts as stuck.
    const bool isStuck = mBoard.IsResting() || Clock::Get().Reached(*mPatience);
    if (isStuck && mBoard.Grid().IsExistMatchCheckBlock()) mBoard.CurrentPuzzleStage().StartRegenLevel();
}

void PuzzleSuggest::MarkPossibleSwaps() {
    DetectPossibleSwaps();
    Mark(mSpecialSwaps);
    Mark(mBlockSwaps);
}

bool PuzzleSuggest::HasMovingMatchTiles() const {
    return std::ranges::any_of(mBoard.Grid().CenterLayer(), [](Ref<Tile> tile) {
        return GetAvailableTile(tile) && tile->IsMoving() && tile->IsMoveable();
    });
}

bool PuzzleSuggest::HasRisingTiles() const {
    // Only the speed counts, in whatever direction. Squares are compared, which spares a root.
    constexpr float kSlow = 1.5f * kCellSize;
    return std::ranges::any_of(mBoard.Grid().CenterLayer(), [this](Ref<Tile> tile) {
        const Body* body = tile ? tile->RigBody() : nullptr;
        return body && body->Velocity().LengthSquared() > kSlow * kSlow && mBoard.Grid().IsInPlay(tile->GetPosition());
    });
}

void PuzzleSuggest::ClearSuggestedMatch() {
    // The marks must go before the list that knows their tiles is emptied. Pieces that go off
    // alone aren't in it, but they were never marked.
    for (const Ref<Tile> tile : mMembers) {
        if (tile) tile->OnSuggestSimbol(nullptr);
    }
    mMembers.clear();
    mBlockSwaps.clear();
    mSpecialSwaps.clear();
    mSpecialBlocks.clear();
}

void PuzzleSuggest::DetectPossibleSwaps() {
    // This has to come before the clearing, which empties the groups that it reads.
    RememberStripes();
    ClearSuggestedMatch();
    GatherPieces();
    mNeighbours.Build(mPlaces);

    // The groups point into this list, so it must not move while it grows.
    size_t mostMembers = mPieces.size();
    // Groups and special blocks together take each piece at most once, and a special block adds at
    // most its neighbours. One with four neighbours therefore needs up to five entries, all
    // covered by this sum.
    for (int piece = 0; piece < mNeighbours.Count(); ++piece) mostMembers += mNeighbours.Of(piece).size();
    mMembers.reserve(mostMembers);

    for (const std::span<const int> group : mFinder.Find(mNeighbours, mKinds)) AddGroup(group);
    for (int piece = 0; piece < mNeighbours.Count(); ++piece) {
        if (mKinds[piece] == kLoner && IsAvailableSpecialBlock(mPieces[piece]) && IsInPlay(piece)) AddSpecial(piece);
    }
    // A found move ends the wait, so the next time without one gets its full five seconds.
    if (IsPossibleRandomMatch()) mPatience.reset();
}

void PuzzleSuggest::RememberStripes() {
    mFormerStripes.clear();
    for (const SuggestMatch& group : mBlockSwaps) {
        if (!IsStripe(group.matchData)) continue;
        // Tiles are copied one by one, since the span of the group points into the member list
        // that is about to be cleared.
        for (const Ref<Tile> tile : group.matchTiles) mFormerStripes.emplace_back(tile, group.matchData);
    }
}

void PuzzleSuggest::GatherPieces() {
    mPieces.clear();
    mPlaces.clear();
    mKinds.clear();
    // The three lists run in parallel, and an index into them is the piece number that the
    // neighbour table uses. Pieces out of play are gathered too, because they count towards the
    // size of a group.
    for (const Ref<Tile> entry : mBoard.Grid().CenterLayer()) {
        Tile* tile = GetAvailableTile(entry);
        if (!tile || !tile->IsMatchCheck() || tile->HasFlag(TileFlags::ExplodeLocked) || !tile->IsMoveable()) continue;
        mPieces.push_back(tile);
        mPlaces.push_back(tile->GetPosition() / kCellSize);
        mKinds.push_back(KindOf(*tile));
    }
}

bool PuzzleSuggest::IsInPlay(int piece) const {
    return mBoard.Grid().IsInPlay(mPieces[piece]->GetPosition());
}

void PuzzleSuggest::AddGroup(std::span<const int> group) {
    if (std::ranges::none_of(group, [this](int piece) { return IsInPlay(piece); })) return;
    // Three blocks of a colour, or obstacles in any number, pass with a null row. Four or more of
    // a colour need one, and are dropped if the table has none.
    const bool needsRow = mKinds[group.front()] > kLoner && std::ssize(group) >= kSmallestHintedGroup;
    const RowRef<BlockMatchData> row = needsRow ? DrawMatchData(BlockMatchType::Count, group.size()) : nullptr;
    if (needsRow && !row) return;

    const size_t first = mMembers.size();
    for (const int piece : group) mMembers.emplace_back(mPieces[piece]);
    SuggestMatch& match = mBlockSwaps.emplace_back(MembersFrom(first), row);

    // A line keeps the direction that the player has seen.
    if (!IsStripe(row)) return;
    // A new draw could turn the line at each search. If the row drawn is 3 and a member belonged
    // to a stripe of row 2, the group goes back to row 2. The first former stripe with a member in
    // the group wins.
    const auto former = std::ranges::find_if(
        mFormerStripes, [&match](const auto& stripe) { return stripe.first && match.IsContain(*stripe.first); });
    if (former != mFormerStripes.end()) match.matchData = former->second;
}

void PuzzleSuggest::AddSpecial(int piece) {
    Tile& special = *mPieces[piece];
    const auto combinesWith = [&special](const Tile& other) {
        return static_cast<bool>(BlockTables::GetMixhintData(special.BaseID(), other.BaseID()));
    };
    const size_t first = mMembers.size();
    mMembers.emplace_back(special);
    for (const int other : mNeighbours.Of(piece)) {
        if (combinesWith(*mPieces[other])) mMembers.emplace_back(mPieces[other]);
    }
    // A kind that doesn't combine with its own needs two partners to be hinted.
    const size_t count = mMembers.size() - first;
    // The count includes the special block itself. With one partner it is 2, enough for a kind
    // that combines with its own; otherwise it takes 3.
    const bool isGroup = count >= (combinesWith(special) ? 2 : 3);
    if (const auto row = isGroup ? DrawMatchData(BlockMatchType::Swap, count) : nullptr) {
        mSpecialSwaps.emplace_back(MembersFrom(first), row);
        return;
    }
    // Takes back the members just added. Shrinking the list moves nothing, so the spans of earlier
    // groups stay valid.
    mMembers.resize(first);
    if (special.IsSelectExplode()) mSpecialBlocks.emplace_back(special);
}

bool PuzzleSuggest::IsPossibleRandomMatch() const {
    return !mBlockSwaps.empty() || !mSpecialSwaps.empty() || !mSpecialBlocks.empty();
}

const SuggestMatch* PuzzleSuggest::FindPossibleBlockMatch(const Tile& tile) const {
    const auto found = std::ranges::find_if(mBlockSwaps, [&tile](const auto& group) { return group.IsContain(tile); });
    return found == mBlockSwaps.end() ? nullptr : &*found;
}

} // namespace game
