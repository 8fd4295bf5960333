#include "simulator/Play.h"

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace simulator {

Result<std::vector<PuzzleMove>> WaitForMoves(Round& round) {
    constexpr int kPatience = 10 * kTicksPerSecond;
    const auto progress = [&round] { return std::pair(round.RegenCount(), round.CurrentScore().score); };
    auto last = progress();
    for (int ticks = 0; ticks < kPatience; ++ticks) {
        if (round.IsEndGame()) return std::vector<PuzzleMove>();
        if (round.AwaitsMove()) {
            if (std::vector<PuzzleMove> moves = round.Board().ListMoves(); !moves.empty()) return moves;
        }
        Engine::Get().Tick();
        if (std::exchange(last, progress()) != progress()) ticks = 0;
    }
    if (round.AwaitsMove()) return Fail("the board has no move, and isn't recoloured.");
    return Fail("the board is still {} after ten seconds.", round.Board().IsStill() ? "moving" : "busy");
}

Play PlayRound(Round& round, Bot bot, uint64_t seed) {
    Chance::Get().Reseed(seed);
    round.Restart();
    Random whim(seed);
    Play play;
    while (!round.IsEndGame() && !play.hasHung) {
        const Result<std::vector<PuzzleMove>> moves = WaitForMoves(round);
        play.hasHung = !moves;
        if (!moves) LogError("After {} moves {}", play.moves, moves.Reason());
        if (!moves || moves->empty()) continue;
        if (play.moves++ == 0) play.firstChoices = static_cast<int>(moves->size());
        const PuzzleMove& move = Choose(bot, round, *moves, whim);
        play.blocksPopped += static_cast<int>(move.tiles.size());
        play.specialsTapped += move.tapped->GetBlockType() != BlockType::Normal;
        play.hasHung = !round.Board().MakeMove(move);
    }
    play.isWon = round.GetState() == Round::State::Won;
    play.score = round.CurrentScore().score - (play.isWon ? CalcStageClearBonusScore(round.CurrentLimit()) : 0);
    play.recolorings = round.RegenCount();
    return play;
}

} // namespace simulator
