// Whatever sets pieces off without being a tapped group: a special block, a combination, a booster.

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/specials/Combo.h"
#include "game/puzzle/board/specials/ComboDetector.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/DarkScreenGuard.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {
namespace {

/// Seconds in which the player sees the gaps, before the blocks rise into them.
constexpr float kAfterglow = 0.2f;

// Seconds after the greatest bomb begins to swell.
constexpr float kBurstAt = 1.2f;
// Counted from the same moment as kBurstAt, so the damage falls 0.4 seconds after the burst.
constexpr float kDamageAt = 1.6f;

// Decides for whom LetRise lets the board settle: a booster's blast ends as the board's doing, not
// as the player's turn.
Mover MoverOf(Hit hit) {
    return hit.isBooster ? Mover::Board : Mover::Player;
}

} // namespace

void PuzzleBoard::HandleSelected(Tile& tile) {
    BeginTurn();
    ExplodeGeneratedTiles({tile});
    // The move is paid for at once, while the explosion is still under way.
    PerformMove();
}

bool PuzzleBoard::StartCombo(Tile& tapped) {
    std::unique_ptr<Combo> combo = ComboDetector::GetCombo(tapped);
    // Without a combination no turn has begun and no move is spent, so the caller is free to treat
    // the tap in another way.
    if (!combo) return false;
    BeginTurn();
    StartRoutine(ComboRoutine(std::move(combo)));
    PerformMove();
    return true;
}

Routine PuzzleBoard::ComboRoutine(std::unique_ptr<Combo> combo) {
    ConditionHold swapping = mConditions.HoldARC(PBCondiType::TileSwapping);
    const Ref<Tile> partner = combo->TileB();
    combo->TileA()->SetHighlight(true);
    partner->SetHighlight(true);
    partner->SetEnableCollider(false);
    // The tween below reads its goal, the place of TileA, only once. The blocks must therefore
    // stand still until the partner arrives.
    SetTileSimulated(false);
    combo->Swapping();

    const PuzzleConfiguration& feel = PuzzleConfiguration::Instance();
    co_await partner->DOMove(combo->TileA()->GetPosition(), feel.mEaseInBlockDragMovementTime)
        .With(feel.mEaseInBlockDragMovementCurve);

    // The partner may have gone during the wait, so the reference is tested again.
    if (partner) partner->SetEnableCollider(true);
    // Resolve starts with the swap condition released and the blocks moving again. If its effect
    // needs taps barred or blocks held, it has to see to that itself.
    swapping.Release();
    SetTileSimulated(true);
    combo->Resolve(*this);
}

// Scales waits by the length of the chain. With mSpecialsInChain at 0 to 4 a wait keeps its full
// length; from 5 on it takes a fifth, so half a second becomes a tenth.
float PuzzleBoard::ChainPace() const {
    constexpr int kFirstHurried = 5;
    return mSpecialsInChain < kFirstHurried ? 1 : 0.2f;
}

void PuzzleBoard::ExplodeGeneratedTiles(TileList tiles, float delay, Callback callback) {
    StartRoutine(ExplodeGeneratedTilesSync(std::move(tiles), delay, {}, Cause::Blast, std::move(callback)));
}

void PuzzleBoard::ExplodeGeneratedBooster(TileList tiles, float delay, int explodeCount, Cause cause,
                                          Callback callback) {
    ++mMovesBegun; // It costs no move, but may hit again what the last one has hit.
    const Hit hit{.count = explodeCount, .isBooster = true};
    StartRoutine(ExplodeGeneratedTilesSync(std::move(tiles), delay, hit, cause, std::move(callback)));
}

// The shared course of a blast: hold the blocks, explode the pieces in list order, then let the
// board settle. The arguments are taken by value because the routine outlives the call that starts
// it.
Routine PuzzleBoard::ExplodeGeneratedTilesSync(TileList tiles, float delay, Hit hit, Cause cause, Callback callback) {
    ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    co_await HoldStill(delay);
    for (const Ref<Tile> tile : tiles) co_await ExplodeTileRoutine(cause, tile, hit);
    co_await LetRise(MoverOf(hit));
    if (hit.isBooster) co_await PuzzleYieldInstruction::WaitWhileRearrangingSync(this);
    // The condition is let go before the callback, so this blast no longer bars taps there.
    // ReplaceGeneratedTilesAsync does the opposite and keeps its hold until the callback has
    // returned.
    exploding.Release();
    if (callback) callback();
}

// Leaves the blocks held when it ends. Its callers must go on to LetRise, which drops the hold;
// otherwise the refill would stay stopped.
Routine PuzzleBoard::HoldStill(float seconds) {
    SetTileHoldSimulate(true);
    co_await Seconds(seconds);
    co_await PuzzleYieldInstruction::WaitWhileRearrangingSync(this);
    // A merge or the refill may have brought more.
    SetTileHoldSimulate(true);
}

Routine PuzzleBoard::LetRise(Mover mover) {
    co_await Seconds(kAfterglow);
    // The hold has to end before gravity is applied, since held blocks can't rise and the refill
    // waits for them.
    SetTileHoldSimulate(false);
    co_await ApplyGravityAsync(mover, 0);
}

Routine PuzzleBoard::ExplodeGeneratedTilesAsync(TileList tiles) {
    const ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    SetTileHoldSimulate(true);
    co_await NextFrame();
    for (const Ref<Tile> tile : tiles) co_await ExplodeTileRoutine(Cause::Blast, tile, {});
    // Drops the hold but applies no gravity, unlike the routines that finish with LetRise.
    SetTileHoldSimulate(false);
}

void PuzzleBoard::ExplodeGeneratedSpecialCombo(TileList tiles, std::vector<int> matchCoordinate) {
    // With an empty list nothing starts at all, so the selected group doesn't merge either.
    if (!tiles.empty()) StartRoutine(ExplodeGeneratedSpecialComboAsync(std::move(tiles), std::move(matchCoordinate)));
}

Routine PuzzleBoard::ExplodeGeneratedSpecialComboAsync(TileList tiles, std::vector<int> matchCoordinate) {
    const ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    co_await HoldStill(0);
    Ref<Tile> made;
    co_await HandleSpecialMatches(std::move(matchCoordinate), &made);
    // Held once more, because the merge may have added a block or let the others go.
    SetTileHoldSimulate(true);

    // Spares the merged piece from the blasts by taking away its Destructable flag for the length
    // of the loop. The flag is remembered, so that a piece which never had it doesn't receive it
    // afterwards.
    const bool isSpared = made && made->HasFlag(TileFlags::Destructable);
    if (isSpared) made->RemoveFlag(TileFlags::Destructable);
    for (const Ref<Tile> tile : tiles) co_await ExplodeTileRoutine(Cause::Blast, tile, {});
    if (made && isSpared) made->AddFlag(TileFlags::Destructable);
    // Comes after the flag is back, since the piece must be destructible again to go off itself.
    // Each step tests made anew, as it may vanish during a wait.
    if (made && made->IsGenExplode()) co_await ExplodeTileRoutine(Cause::Blast, made, {});
    co_await LetRise(Mover::Player);
}

void PuzzleBoard::ExplodeGeneratedRainbowCombo(TileList tiles, float delay) {
    StartRoutine(ExplodeGeneratedRainbowComboAsync(std::move(tiles), delay));
}

Routine PuzzleBoard::ExplodeGeneratedRainbowComboAsync(TileList tiles, float delay) {
    const ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    co_await HoldStill(delay);
    // Raised only after HoldStill, which waits until nothing is rearranging: held any earlier, the
    // routine would wait for itself. For the same reason it is released before LetRise, whose
    // gravity waits for other rearranging to end.
    ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    for (const Ref<Tile> tile : tiles) co_await ExplodeRainbowComboRoutine(tile);
    rearranging.Release();
    co_await LetRise(Mover::Player);
}

// Plays one bomb against a fixed clock: the bomb swells at 0 seconds, the other specials in its
// chain burst at 1.2, and all the gathered tiles take their hit together at 1.6.
Routine PuzzleBoard::ExplodeRainbowComboRoutine(Ref<Tile> bomb) {
    // With several bombs in the list, the chain of an earlier one may already have destroyed this
    // one.
    if (IsBlockDestroyed(bomb)) co_return;
    DarkScreenGuard dark(*this);
    TileList exploded;
    // The count starts afresh for each bomb, so that ChainPace doesn't hurry it because of an
    // earlier chain.
    mSpecialsInChain = 0;
    co_await ExplodeTileRecursiveRoutine(Cause::Blast, bomb, Chain::AtOnce, &exploded);
    if (bomb) bomb->PlayExplosion();

    co_await Seconds(kBurstAt);
    for (const Ref<Tile> tile : exploded) {
        // The bomb is left out because its explosion has been playing since the start. Tiles may
        // have gone during the wait, hence the null test.
        if (tile && tile != bomb && tile->IsExplodeRoutine()) tile->PlayExplosion();
    }
    co_await Seconds(kDamageAt - kBurstAt);

    dark.Lift();
    if (!exploded.empty()) DamageTiles(exploded, {}, Compliment::Counts);
    co_await NextFrame();
}

void PuzzleBoard::ReplaceGeneratedBooster(std::vector<TileReplacement> replacements, float delay, Callback callback,
                                          int changeFx) {
    StartRoutine(ReplaceGeneratedTilesAsync(std::move(replacements), delay, std::move(callback), changeFx));
}

Routine PuzzleBoard::ReplaceGeneratedTilesAsync(std::vector<TileReplacement> replacements, float delay,
                                                Callback callback, int changeFx) {
    const ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    co_await Seconds(delay);
    co_await PuzzleYieldInstruction::WaitWhileRearrangingSync(this);
    // An empty list skips the replacing and the gravity, but the callback still comes after the
    // delay and the wait.
    if (!replacements.empty()) {
        for (const auto& [tile, blockID] : replacements) co_await ReplaceTileRoutine(tile, blockID, changeFx);
        co_await Seconds(kAfterglow);
        co_await ApplyGravityAsync(Mover::Board, 0);
        co_await PuzzleYieldInstruction::WaitWhileRearrangingSync(this);
    }
    if (callback) callback();
}

} // namespace game
