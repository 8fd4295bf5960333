/*
 * Finds the group around a selected tile and resolves it in one of two ways. HandleMatches pops a
 * plain group on the spot through PopGroup, while a completed match goes to MatchResolvesRoutine,
 * where Merge slides the tiles together and makes a special block. Both ways freeze the blocks for
 * a moment, thaw them and then start a gravity pass, unless the round has ended meanwhile.
 * HandleSpecialMatches uses the same Merge but hands the new block to its caller and leaves the
 * gravity pass to others.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/BoardMatch.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {
namespace {

// Seconds.
constexpr float kPopFreeze = 0.125f;
constexpr float kRefillAfterPop = 0.2f;
constexpr float kMergePause = 0.08f;
// Both the length of the slide and the wait for it in Merge, so the two stay in step.
constexpr float kMergeTravel = 0.15f;
constexpr float kRefillAfterMerge = 0.15f;

/// The tiles pop ring after ring from the first one outwards; the last begins before the blocks around them move again.
void StaggerPops(const TileList& tiles) {
    std::vector<Vec2> places;
    for (const Ref<Tile> tile : tiles) places.push_back(tile->GetPosition() / kCellSize);
    const std::vector<int> rings = RingsAround(0, places);
    // At least 1, so that a lone tile in ring 0 doesn't lead to a division by zero. The list must
    // not be empty.
    const auto outermost = static_cast<float>(std::max(std::ranges::max(rings), 1));
    // With an outermost ring of 5 the step is at most 0.125 / 5 = 0.025 s, so that ring starts no
    // later than 0.125 s, when the freeze ends.
    const float apart = std::min(PuzzleConfiguration::Instance().popStagger, kPopFreeze / outermost);
    for (size_t i = 0; i < tiles.size(); ++i) tiles[i]->SetPopDelay(apart * static_cast<float>(rings[i]));
}

/// A merging tile is drawn over the blocks that it passes, and wholly under the tile before it: else all patches would
/// shine through.
void StackForMerge(Tile& tile, int number) {
    constexpr int kTopLift = 150;
    constexpr int kOrdersOfABlock = 3;
    constexpr int kDeepest = 16;
    // Tile 0 is lifted by 150 and tile 1 by 147; from tile 16 on the lift stays at 102.
    tile.SetSorting(tile.GetLayerSortingOrder() + kTopLift - kOrdersOfABlock * std::min(number, kDeepest));
}

/// The first place, or the one nearest to it if a boss has stepped in there meanwhile.
Vec2 NearestOpenPlace(const PuzzleTileGrid& grid, std::vector<Vec2> places) {
    const Vec2 wanted = places.front();
    // A centre tile without a rigid body closes its place. If every place is closed, the wanted
    // one is used all the same.
    std::erase_if(places, [&grid](Vec2 place) {
        const Tile* there = grid.FindLyingIn(TileLayer::Center, grid.NearestCell(place));
        return there && !there->RigBody();
    });
    if (places.empty()) return wanted;
    return std::ranges::min(places, {}, [wanted](Vec2 place) { return Distance(place, wanted); });
}

} // namespace

std::optional<BoardMatch> PuzzleBoard::DetectMatch(Ref<Tile> selected) {
    if (!GetAvailableTile(selected)) return std::nullopt;
    mSuggest->MarkPossibleSwaps();
    const SuggestMatch* group = mSuggest->FindPossibleBlockMatch(*selected);
    return group ? std::optional(BoardMatch::From(*group, *selected)) : std::nullopt;
}

bool PuzzleBoard::HandleDetectMatches() {
    // The exchange uses the selection up, so the next call doesn't match on it again.
    std::optional<BoardMatch> match = DetectMatch(std::exchange(mSelectedTile, nullptr));
    if (match) StartRoutine(HandleMatches(std::move(*match), Mover::Board, Cost::Nothing));
    return match.has_value();
}

Routine PuzzleBoard::HandleMatches(BoardMatch match, Mover mover, Cost cost) {
    ConditionHold detected = mConditions.HoldARC(PBCondiType::MatchDetected);
    for (const Ref<Tile> tile : match.tiles) tile->AddFlag(TileFlags::Matching);
    if (cost == Cost::Move) {
        BeginTurn();
        PerformMove();
    }
    StartRoutine(PlayPopNotes(match.matchCounts));
    VibrationManager::TriggerSelection();
    if (match.IsMatchCompleted()) {
        ShowMatchFX(match);
        co_await Seconds(kMergePause);
        StartRoutine(MatchResolvesRoutine(std::move(match), mover));
        co_return;
    }
    const Ref<Lifetime> round = mRound;
    PopGroup(match);
    // A pop can end the round, and a new one must not be frozen or given this turn's gravity.
    if (!round) co_return;
    SetTileSimulated(false);
    co_await Seconds(kPopFreeze);
    SetTileSimulated(true);
    StartRoutine(ApplyGravityAsync(mover, kRefillAfterPop));
}

void PuzzleBoard::PopGroup(const BoardMatch& match) {
    mWorld->OnPlainMatch();
    StaggerPops(match.tiles);
    const Compliment compliment = match.IsColorMatch() ? Compliment::Counts : Compliment::Ignored;
    for (const Ref<Tile> tile : match.tiles) ExplodeTile(Cause::Match, tile, compliment);
    // A shield or a cover may have saved some.
    for (const Ref<Tile> tile : match.tiles) {
        if (!tile) continue;
        tile->RemoveFlag(TileFlags::Matching);
        tile->SetPopDelay(0);
    }
}

void PuzzleBoard::ShowMatchFX(const BoardMatch& match) {
    if (match.sound > 0) SoundManager::PlaySound(match.sound);
    PlayTileEffect(FxPools::MergeFx, {.position = match.center});
    for (const Ref<Tile> tile : match.tiles) {
        if (tile->IsExistUpperTile()) continue;
        tile->ShowCollectFX();
        tile->AddFlag(TileFlags::Exploding);
        tile->ShowMatchingFx();
    }
}

// The tiles slide into the match's centre while the board is frozen, and the special block takes their place.
Routine PuzzleBoard::Merge(BoardMatch match, Ref<Tile>* made) {
    // Until the special block stands: trains wait for that.
    const ConditionHold detected = mConditions.HoldARC(PBCondiType::MatchDetected);
    const Ref<Lifetime> round = mRound;
    std::erase_if(mMatchingSeqs, std::not_fn(&Tween::IsActive));
    TileList merging;
    for (const Ref<Tile> tile : match.tiles) {
        // Tiles that are covered, indestructible or gone stay out, so merging may end up shorter
        // than the match, or empty.
        if (!ExplodeTileMatch(tile, Compliment::Counts)) continue;
        StackForMerge(*tile, static_cast<int>(merging.size()));
        merging.push_back(tile);
        tile->NoteMatchedPosition();
        mMatchingSeqs.push_back(tile->DOMove(match.center, kMergeTravel).With(Ease::SineOut));
        mStage->AddComplimentCount();
    }
    // Leaves before the freeze, so nothing has to be thawed.
    if (!round || merging.empty()) co_return;
    SetTileSimulated(false);
    co_await Seconds(kMergeTravel);

    std::vector<Vec2> places{match.center};
    for (const Ref<Tile> tile : merging) {
        if (!tile) continue;
        // Where the tile stood before it slid: a spare place, should the centre be closed by now.
        places.push_back(tile->MatchedPosition());
        tile->Destroy(Exit::Explosion, Scoring::Unscored);
    }
    *made = mGrid->CreateTileFromIndex(NearestOpenPlace(*mGrid, places), match.matchBlock, 0, Fx::Shown);
    SetTileSimulated(true);
}

Routine PuzzleBoard::MatchResolvesRoutine(BoardMatch match, Mover mover) {
    const Ref<Lifetime> round = mRound;
    Ref<Tile> special;
    co_await Merge(std::move(match), &special);
    // The block is null when nothing has merged; the gravity pass below still runs if the round
    // does.
    if (special && special->IsGenExplode()) {
        mStage->SubComplimentCount();
        co_await ExplodeGeneratedTilesAsync({special});
    }
    if (round) StartRoutine(ApplyGravityAsync(mover, kRefillAfterMerge));
}

// Answers through made, which stays untouched when there is no completed match, although the turn
// has begun by then.
Routine PuzzleBoard::HandleSpecialMatches(std::vector<int> matchCoordinate, Ref<Tile>* made) {
    BeginTurn();
    std::optional<BoardMatch> match = DetectMatch(std::exchange(mSelectedTile, nullptr));
    if (!match || !match->IsMatchCompleted()) co_return;
    const ConditionHold detected = mConditions.HoldARC(PBCondiType::MatchDetected);
    // The caller's order decides: with {12, 7} and a match on 7 and 8, the centre moves to 7. If
    // none of the cells belongs to the match, its own centre stays.
    const auto cell = std::ranges::find_first_of(matchCoordinate, match->tiles, {}, {}, &Tile::GetCoord);
    if (cell != matchCoordinate.end()) match->center = mGrid->GetTilePos(mGrid->CellOf(*cell));
    ShowMatchFX(*match);
    co_await Seconds(kMergePause);
    co_await Merge(std::move(*match), made);
}

bool PuzzleBoard::CurrentlyMatching() const {
    return std::ranges::any_of(mMatchingSeqs, &Tween::IsActive);
}

void PuzzleBoard::MatchingSequenceKill() {
    // The list is emptied before the first kill, so CurrentlyMatching is false from then on.
    for (const Tween& travel : std::exchange(mMatchingSeqs, {})) travel.Kill();
}

} // namespace game
