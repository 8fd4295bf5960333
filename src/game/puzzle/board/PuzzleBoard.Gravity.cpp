// Physics lets the blocks rise. A gravity pass is what the rules do meanwhile; it never waits for them to arrive.

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/match/BoardMatch.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/search/TileCollector.h"
#include "game/puzzle/board/spawn/TileSpawner.h"

namespace game {

// Runs one pass: break finished groups, wait, refill, collect, then look for a match. ApplyGravity
// stays set from one pass to the next, so the start event goes out once however many passes a turn
// needs.
Routine PuzzleBoard::ApplyGravityAsync(Mover mover, float delay) {
    co_await While([this] { return CurrentlyRearranging(); });
    const ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    if (!CurrentlyAwarding()) {
        if (!HasPBCondition(PBCondiType::ApplyGravity)) OnLevelStartRearrange(mover);
        TileList finished = mGrid->TakeFinishedGroups();
        if (!finished.empty()) co_await ExplodeGroupTilesAsync(std::move(finished));
    }
    mSuggest->StopSuggestedMatch();
    co_await Seconds(delay);

    StartRoutine(mSpawners->Refill());
    // While awards are given, nothing is matched or collected and no end event follows; the
    // condition is cleared and the pass is over.
    if (CurrentlyAwarding()) co_return mConditions.RemovePBCondition(PBCondiType::ApplyGravity);

    const Ref<Lifetime> round = mRound;
    const bool collected = HandleCollectResolves();
    if (!round) co_return;
    mStage->UpdateCompliment(mConsecutiveCascades);
    // What is matched or collected now leaves new gaps, and the turn goes on with another pass.
    if (std::optional<BoardMatch> match = DetectMatch(std::exchange(mSelectedTile, nullptr))) {
        // The follow-up is free but keeps its mover, so a turn that the player began still counts
        // as the player's when it ends.
        StartRoutine(HandleMatches(std::move(*match), mover, Cost::Nothing));
    } else if (collected) {
        // Started, not awaited: the new pass first waits for rearranging to end, and this one
        // holds Rearranging until it returns.
        StartRoutine(ApplyGravityAsync(mover, 0));
    } else {
        OnLevelWasRearranged(mover);
    }
}

bool PuzzleBoard::HandleCollectResolves() {
    TileList collected;
    // All collectors are asked before the first tile explodes, and a tile that two of them name is
    // exploded once.
    for (const auto& collector : mCollectors) AddRangeNotContains(collected, collector->Collect());
    for (const Ref<Tile> tile : collected) ExplodeTileNonRecursive(tile, Scoring::Scored, Fx::Shown);
    return !collected.empty();
}

void PuzzleBoard::OnLevelStartRearrange(Mover mover) {
    mConditions.AddPBCondition(PBCondiType::ApplyGravity);
    mEvents.Invoke<LevelRearrangeStartEvent>(mover);
}

void PuzzleBoard::OnLevelWasRearranged(Mover mover) {
    mConditions.RemovePBCondition(PBCondiType::ApplyGravity);
    if (mover == Mover::Player) ++mTurnsEnded;
    mEvents.Invoke<LevelRearrangeEndEvent>(mover);
    // If the game is over by now, no suggestion, compliment or further end check follows.
    if (mStage->IsEndGame()) return;
    mEvents.Invoke<LevelRearrangePostEvent>(mover);
    mSuggest->StartSuggestedMatch();
    mStage->ShowCompliment();
    mStage->ResetComplimentCount();
    mStage->CheckEndGame();
}

// Blocks that glide round a corner may leave their column short after the turn's refill has ended.
void PuzzleBoard::TopUp() {
    constexpr float kSecondsApart = 0.1f;
    // Each call while the board is busy pushes the deadline on, so a refill is followed by 0.1 s
    // of quiet: busy until 2.0 s, the first top-up comes at about 2.1 s and the next at about 2.2
    // s.
    if (!mHasBegunToFill || HasPBCondition(kBusyConditions) || mSpawners->IsRefilling()) {
        mNextTopUp = Clock::Get().After(kSecondsApart, Time::Game);
    } else if (Clock::Get().Reached(mNextTopUp)) {
        mNextTopUp = Clock::Get().After(kSecondsApart, Time::Game);
        mSpawners->TopUp();
    }
}

// A freeze lasts until a second call lifts it, so whoever passes false must see to it that true
// follows.
void PuzzleBoard::SetTileSimulated(bool simulate) {
    if (simulate) mConditions.RemovePBCondition(PBCondiType::FreezeSimulated);
    else mConditions.AddPBCondition(PBCondiType::FreezeSimulated);
    for (const Ref<Tile> tile : mGrid->CenterLayer()) {
        if (GetAvailableTile(tile)) tile->SetEnableSimulated(simulate);
    }
}

void PuzzleBoard::SetTileHoldSimulate(bool hold) {
    mIsHoldingTiles = hold;
    for (const Ref<Tile> tile : mGrid->CenterLayer()) {
        if (GetAvailableTile(tile)) tile->SetHoldSimulate(hold);
    }
}

void PuzzleBoard::FeelLandings() {
    constexpr float kSecondsBetweenSounds = 0.07f;
    bool isHeard = false;
    for (const Ref<Tile> tile : mGrid->CenterLayer()) {
        // FeelLanding is asked of each tile, also once a sound is due. Landings within 0.07 s of
        // the last sound stay silent and aren't made up for later.
        if (tile && tile->FeelLanding()) isHeard |= mGrid->IsInPlay(tile->GetPosition());
    }
    if (!isHeard || !Clock::Get().Reached(mNextLandingSound)) return;
    SoundManager::PlaySound(kLandSound, Chance::Get().Looks().Range(0.97f, 1.03f));
    mNextLandingSound = Clock::Get().After(kSecondsBetweenSounds, Time::Game);
}

// The blocks swell in a wave from the top row down.
Routine PuzzleBoard::PlaySpawnAnimRoutine(float delay) {
    if (delay > 0) co_await Seconds(delay);
    // The cells are looked up anew for each row, two frames apart: on a board nine rows high, the
    // last row starts 16 frames after the first.
    for (int row = 0; row < mLevel->height; ++row) {
        for (const Ref<Tile> tile : mGrid->CenterLayer()) {
            if (!GetAvailableTile(tile) || mGrid->NearestCell(tile->GetPosition()).y != row) continue;
            if (tile->IsMoveable()) tile->PlaySpawn(Fx::Hidden);
        }
        co_await Frames(2);
    }
}

} // namespace game
