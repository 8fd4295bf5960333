/*
 * Plays random taps on a board where trains, an express, a hanging chain and climbing monkeys move
 * at once, and expects it to come to rest in order. Taps are drawn from the moves the board lists
 * and follow each other without waiting for rest.
 */
#include "game/frame/Collections.h"
#include "support/BoardTest.h"
#include "support/Soak.h"

namespace game {
namespace {

using HastyRails = BoardTest;

TEST_F(HastyRails, SoakOfTapsWhileTrainsDriveMonkeysClimbAndChainsFall) {
    const Level level = LevelOf(R"(A: train, via 3,5 3,3 0,3
                                   B: express, via 5,2 5,5 7,5
                                   C: chain, on D
                                   D: lock, 25 red
                                   monkeys: columns 4 8, slow
                                   drops: 12 k
                                   ___......
                                   CCCD.....
                                   .......B.
                                   .........
                                   ......k..
                                   A........
                                   .k.......)",
                                "colors: red blue green\n goals: 9999 red\n");
    // Two seeds in a normal run, 150 in a soak. Both random sources are reseeded, so a failing
    // seed named in the trace can be played again.
    for (int seed = 1; seed <= (IsSoak() ? 150 : 2); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        Chance::Get().Reseed(seed);
        Random chance(seed);
        // One mRound serves all the seeds, so its started mark is cleared before the level begins
        // anew.
        mRound.hasStarted = false;
        Begin(level);
        for (int tap = 0; tap < 40; ++tap) {
            const std::vector<PuzzleMove> moves = Board().ListMoves();
            if (!moves.empty()) Board().MakeMove(GetRandomItem(moves, chance));
            // A short random wait lets the next tap fall while pieces are still moving.
            TickFor(chance.Range(0.1f, 0.65f));
        }
        ASSERT_TRUE(TickUntil([this] { return Board().IsResting() && Disorder().empty(); }, 20))
            << Disorder() << Shown() << Board().Conditions().Describe();
    }
}

} // namespace
} // namespace game
