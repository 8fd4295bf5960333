/*
 * Plays a round one tick at a time and sums it up in a `Play`. `BotPlayer` seeds all chance and
 * restarts the round; each `Step` either makes the move that its chooser picks or lets `Patience`
 * count a tick without one. The caller ticks the engine between steps, as `PlayRound` does, and
 * reads `Outcome` at the end.
 */
#include "simulator/Play.h"

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace simulator {
namespace {

/// None while the round isn't waiting for one.
std::vector<PuzzleMove> OpenMoves(Round& round) {
    return round.AwaitsMove() ? round.Board().ListMoves() : std::vector<PuzzleMove>();
}

CountMatchType MatchTypeOf(size_t blocks) {
    if (blocks <= 3) return CountMatchType::Normal;
    if (blocks == 4) return CountMatchType::Missile;
    return blocks <= 11 ? CountMatchType::Specal : CountMatchType::Rainbow;
}

} // namespace

Chooser ChooserOf(Bot bot) {
    return [bot](Round& round, std::span<const PuzzleMove> moves, Random& whim) -> const PuzzleMove& {
        return Choose(bot, round, moves, whim);
    };
}

Result<> Patience::Wait(Round& round) {
    constexpr int kMostTicks = 10 * kTicksPerSecond;
    const std::pair progress(round.RegenCount(), round.CurrentScore().score);
    if (std::exchange(mProgress, progress) != progress) mTicks = 0;
    // A change of the score or of the recolourings has just set the count back. At 60 ticks a
    // second, 600 calls without a change would pass and the 601st would fail.
    if (++mTicks <= kMostTicks) return {};
    if (round.AwaitsMove()) return Fail("the board has no move, and isn't recoloured.");
    return Fail("the board is still {} after ten seconds.", round.Board().IsStill() ? "moving" : "busy");
}

BotPlayer::BotPlayer(Round& round, Chooser chooser, uint64_t seed)
    : mRound(round), mChooser(std::move(chooser)), mWhim(seed) {
    // This comes before the restart, so that whatever the new round draws already follows the
    // seed.
    Chance::Get().Reseed(seed);
    round.Restart();
}

bool BotPlayer::Step() {
    if (mRound.IsEndGame() || mPlay.hasHung) return false;
    ++mPlay.ticks;
    if (const std::vector<PuzzleMove> moves = OpenMoves(mRound); !moves.empty()) {
        Make(moves);
    } else if (const Result<> waited = mPatience.Wait(mRound); !waited) {
        LogError("After {} moves {}", mPlay.moves, waited.Reason());
        mPlay.hasHung = true;
    }
    return !mPlay.hasHung;
}

void BotPlayer::Make(std::span<const PuzzleMove> moves) {
    if (mPlay.moves++ == 0) mPlay.firstChoices = static_cast<int>(moves.size());
    const PuzzleMove& move = mChooser(mRound, moves, mWhim);
    mPlay.blocksPopped += static_cast<int>(move.tiles.size());
    if (move.tapped->GetBlockType() != BlockType::Normal) ++mPlay.specialsTapped;
    else ++mPlay.matches[static_cast<size_t>(MatchTypeOf(move.tiles.size()))];
    // A move that the board refuses has been counted as made, and ends the play as hung.
    mPlay.hasHung = !mRound.Board().MakeMove(move);
    mPatience = {};
}

Play BotPlayer::Outcome() const {
    Play play = mPlay;
    play.isWon = mRound.GetState() == Round::State::Won;
    play.bonusScore = play.isWon ? CalcStageClearBonusScore(mRound.CurrentLimit()) : 0;
    // A won round's score has the bonus in it: 5000 with a bonus of 800 is noted as 4200.
    play.score = mRound.CurrentScore().score - play.bonusScore;
    play.recolorings = mRound.RegenCount();
    play.limitedRegen = !play.isWon && mRound.IsAtRegenLimit() ? mRound.ContinueRegenCount() : 0;
    play.phase = mRound.Board().GetCurrentPhaseNum();
    return play;
}

Result<std::vector<PuzzleMove>> WaitForMoves(Round& round) {
    for (Patience patience; !round.IsEndGame(); Engine::Get().Tick()) {
        // Moves that are open already are answered without a tick. An empty answer means that the
        // round has ended, not that the wait failed.
        if (std::vector<PuzzleMove> moves = OpenMoves(round); !moves.empty()) return moves;
        if (const Result<> waited = patience.Wait(round); !waited) return waited.Why();
    }
    return std::vector<PuzzleMove>();
}

Play PlayRound(Round& round, Chooser chooser, uint64_t seed) {
    BotPlayer player(round, std::move(chooser), seed);
    while (player.Step()) Engine::Get().Tick();
    return player.Outcome();
}

Play PlayRound(Round& round, Bot bot, uint64_t seed) {
    return PlayRound(round, ChooserOf(bot), seed);
}

} // namespace simulator
