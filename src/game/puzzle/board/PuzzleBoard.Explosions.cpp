/*
 * Blows tiles up in two stages: the chain is followed first and the tiles it catches go into one
 * list, then DamageTiles hurts that list and breaks the tiles that give way. The chain runs at
 * once through ExplodeTileRecursive, or over time through its routine twin, which lets specials
 * play out one by one. Tiles that break alone skip the list and go to Break by way of BreakAlone.
 * Counting a tile can end the round, so tiles and mRound are looked at again afterwards.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/DarkScreenGuard.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

// Seconds.
constexpr float kSpecialBlast = 0.4f;
constexpr float kVolley = 0.28f; ///< The specials of a chain are seen to burst in its order, all within this time.
constexpr float kVolleyStep = 0.05f;
constexpr float kBlastToDamage = 0.05f;
constexpr float kGroupBreak = 1;
constexpr float kReplacement = 0.1f;

// Stops the routine whenever the waiting coroutine's frame goes, also when it is cut short. In
// ExplodeTileRecursiveRoutine it is declared after the reached list, so it is destroyed first and
// the tile's routine can't write into a list that has gone.
struct StopsAtExit {
    RoutineHandle routine;
    ~StopsAtExit() { routine.Stop(); }
};

/// A tile that doesn't list itself is spared, but what it lists is still followed.
void TakeItself(Ref<Tile> tile, TileList& reached, TileList& exploded) {
    // Taking the tile out of reached keeps the caller's loop from coming back to it. A tile that
    // came by way of JoinsChain is listed already, hence the check for duplicates.
    if (std::erase(reached, tile) > 0) AddIfNotContains(exploded, tile);
}

/// Only the damage pass unlocks, so a tile that is refused and will never get there is unlocked here.
bool JoinsChain(Ref<Tile> tile, TileList& exploded) {
    // Since a tile is listed before its own blast is followed, two specials that reach each other
    // don't call each other without end.
    if (IsBlockDestroyed(tile) || Contains(exploded, tile)) return false;
    if (!tile->HasFlag(TileFlags::Destructable)) {
        tile->ExplodeUnlocked();
        return false;
    }
    exploded.push_back(tile);
    return true;
}

/// Answers whether the board must wait for the blasts. For missiles it need not: it has waited for their flight.
bool PlayExplosionsOfSpecials(TileList specials) {
    std::erase_if(specials, [](Ref<Tile> tile) { return IsBlockDestroyed(tile) || !tile->IsExplodeRoutine(); });
    const bool takesTime =
        std::ranges::any_of(specials, [](Ref<Tile> tile) { return tile->GetBlockSubType() != BlockSubType::Missile; });
    for (size_t i = 0; i < specials.size(); ++i) {
        Tile& special = *specials[i];
        // Four specials start 0.05 s apart, the last at 0.15 s. Fourteen start 0.28 / 14 = 0.02 s
        // apart, the last at 0.26 s. The step shrinks from six specials on.
        const float delay =
            static_cast<float>(i) * std::min(kVolleyStep, kVolley / static_cast<float>(specials.size()));
        if (i == 0 || !takesTime) special.PlayExplosion();
        else CallLater(special, delay, Time::Game, [&special] { special.PlayExplosion(); });
    }
    return takesTime;
}

} // namespace

void PuzzleBoard::ExplodeTile(Cause cause, Ref<Tile> tile, Compliment compliment) {
    TileList exploded;
    ExplodeTileRecursive(cause, tile, exploded);
    if (!exploded.empty()) DamageTiles(exploded, {}, compliment);
}

void PuzzleBoard::ExplodeTileRecursive(Cause cause, Ref<Tile> tile, TileList& exploded) {
    if (IsBlockDestroyed(tile)) return;
    TileList reached = tile->Explode(cause);
    TakeItself(tile, reached, exploded);
    for (const Ref<Tile> next : reached) {
        if (JoinsChain(next, exploded)) ExplodeTileRecursive(cause, next, exploded);
    }
}

// The whole chain shares the list through a pointer, so the list must outlive this routine. The
// caller keeps it in its own frame while it waits.
Routine PuzzleBoard::ExplodeTileRecursiveRoutine(Cause cause, Ref<Tile> tile, Chain chain, TileList* exploded) {
    co_await PuzzleYieldInstruction::WaitWhilePauseSync(this);
    if (IsBlockDestroyed(tile)) co_return;
    TileList reached;
    if (tile->IsExplodeRoutine()) {
        DrawDarkScreen(true);
        ++mSpecialsInChain;
    }
    // The tile owns this stretch, so that it ends when something else destroys the tile meanwhile.
    const StopsAtExit explosion{tile->StartRoutine(tile->Explode(cause, &reached))};
    co_await explosion.routine;

    TakeItself(tile, reached, *exploded);
    for (const Ref<Tile> next : reached) {
        if (!JoinsChain(next, *exploded)) continue;
        // In any other chain, and for a tile without a routine, the rest is followed at once.
        const bool takesTime = chain == Chain::OneByOne && next->IsExplodeRoutine();
        if (takesTime) co_await ExplodeTileRecursiveRoutine(cause, next, chain, exploded);
        else ExplodeTileRecursive(cause, next, *exploded);
    }
}

Routine PuzzleBoard::ExplodeTileRoutine(Cause cause, Ref<Tile> tile, Hit hit) {
    if (IsBlockDestroyed(tile)) co_return;
    const ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    DarkScreenGuard dark(*this);
    TileList exploded;
    mSpecialsInChain = 0;
    co_await ExplodeTileRecursiveRoutine(cause, tile, Chain::OneByOne, &exploded);

    if (PlayExplosionsOfSpecials(exploded)) {
        StartRoutine(PlayPopNotes(static_cast<int>(exploded.size())));
        // Longer than the 0.28 s of a volley, so the last special has begun to burst before the
        // damage comes.
        co_await Seconds(kSpecialBlast);
        for (const Ref<Tile> each : exploded) {
            if (IsBlockDestroyed(each) || each->IsGroupTile()) continue;
            if (each->CheckExplodeDamage(hit.count) > 0) each->ShowExplosionFx();
        }
        co_await Seconds(kBlastToDamage);
    }
    dark.Lift();
    // A booster earns no compliments here, but DamageTiles still counts its blast as a cascade if
    // it scores.
    if (!exploded.empty()) DamageTiles(exploded, hit, hit.isBooster ? Compliment::Ignored : Compliment::Counts);
}

void PuzzleBoard::DamageTiles(const TileList& exploded, Hit hit, Compliment compliment) {
    // Turns null when the round ends, which breaking a tile may bring about. The check after the
    // loop then keeps the old round's score out of the new one.
    const Ref<Lifetime> round = mRound;
    int score = 0;
    for (const Ref<Tile> tile : exploded) {
        if (IsBlockDestroyed(tile)) continue;
        tile->ExplodeUnlocked();
        tile->DamageEffectShow();
        const bool breaks = tile->ExplodeDamage(hit);
        // The damage itself may have taken the tile away. A group tile that is left loses its
        // group and adds nothing to the score.
        if (IsBlockDestroyed(tile)) continue;
        if (tile->IsGroupTile()) tile->RemoveGroup();
        else if (breaks) score += Break(tile, Scoring::Scored, Fx::Shown, compliment);
    }
    if (!round) return;
    if (score > 0 && (compliment == Compliment::Counts || hit.isBooster)) ++mConsecutiveCascades;
    ReportScore(score);
}

// Counting a tile may end the round, and a stage may restart it then and there.
int PuzzleBoard::Break(Ref<Tile> tile, Scoring scoring, Fx fx, Compliment compliment) {
    // Read before the tile can go. If counting takes the tile away, the score is dropped and 0
    // comes back.
    const int score = tile->GetScore();
    if (fx == Fx::Shown) tile->ShowExplosionFx();
    if (scoring == Scoring::Scored) tile->UpdateGameState();
    if (!tile) return 0;
    tile->Destroy(Exit::Explosion, Scoring::Scored);
    if (compliment == Compliment::Counts) mStage->AddComplimentCount();
    return score;
}

// True means that the tile is ready to merge: marked as exploding, out of physics and still alive.
// What it reaches explodes first; the tile itself is left for Merge to move and destroy.
bool PuzzleBoard::ExplodeTileMatch(Ref<Tile> tile, Compliment compliment) {
    if (IsBlockDestroyed(tile)) return false;
    const bool breaks = tile->HasFlag(TileFlags::Destructable);
    for (const Ref<Tile> other : breaks ? tile->Explode(Cause::Match) : TileList()) {
        if (other != tile) ExplodeTile(Cause::Blast, other, compliment);
    }
    if (IsBlockDestroyed(tile)) return false;
    // A covered or indestructible tile stays on the board, so it must lose the marks that
    // HandleMatches and ShowMatchFX may have set.
    if (!breaks || tile->IsExistUpperTile()) {
        tile->RemoveFlag(TileFlags::Matching);
        tile->RemoveFlag(TileFlags::Exploding);
        return false;
    }
    tile->AddFlag(TileFlags::Exploding);
    tile->SetEnableCollider(false);
    tile->SetEnableSimulated(false);
    ++mConsecutiveCascades;
    ReportTile(*tile);
    // Reporting the tile can end the round, and the tile with it.
    return static_cast<bool>(tile);
}

void PuzzleBoard::ExplodeTileNonRecursive(Ref<Tile> tile, Scoring scoring, Fx fx) {
    if (!IsBlockDestroyed(tile) && tile->ExplodeDamage({})) BreakAlone(tile, scoring, fx);
}

void PuzzleBoard::DestroyTileNonRecursive(Ref<Tile> tile, Scoring scoring, Fx fx) {
    if (tile && tile->HasFlag(TileFlags::Destructable)) BreakAlone(tile, scoring, fx);
}

void PuzzleBoard::BreakAlone(Ref<Tile> tile, Scoring scoring, Fx fx) {
    if (IsBlockDestroyed(tile)) return;
    const int score = Break(tile, scoring, fx, Compliment::Counts);
    if (scoring == Scoring::Unscored) return;
    ++mConsecutiveCascades;
    ReportScore(score);
}

bool PuzzleBoard::DestroyTile(Ref<Tile> tile, Scoring scoring) {
    if (IsBlockDestroyed(tile)) return false;
    if (scoring == Scoring::Scored) ReportTile(*tile);
    if (tile) tile->Destroy(Exit::Quiet, scoring);
    return true;
}

Routine PuzzleBoard::ExplodeGroupTilesAsync(TileList tiles) {
    const ConditionHold exploding = mConditions.HoldARC(PBCondiType::TileExploed);
    const ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    co_await Seconds(kGroupBreak);
    for (const Ref<Tile> tile : tiles) {
        if (IsBlockDestroyed(tile)) continue;
        tile->PlayAnimation(BlockAnimType::Kill);
        tile->ResetGroupID();
        BreakAlone(tile, Scoring::Scored, Fx::Shown);
    }
}

Routine PuzzleBoard::ReplaceTileRoutine(Ref<Tile> tile, int replaceID, int changeFx) {
    if (!GetAvailableTile(tile) || !BlockTables::GetBlockData(replaceID)) co_return;
    const ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    const Vec2 position = tile->GetPosition();
    // Made before the old tile goes: if this fails, the old one still stands.
    const Ref<Tile> made = mGrid->CreateTileFromIndex(position, replaceID, tile->GroupID(), Fx::Shown);
    if (!made) co_return;
    tile->DamageEffectShow();
    tile->Destroy(Exit::Quiet, Scoring::Unscored);
    if (made) PlayTileEffect(changeFx, {.parent = &made->Object(), .position = position});
    mEvents.Invoke<ReplaceTileEvent>(made);
    co_await Seconds(kReplacement);
}

} // namespace game
