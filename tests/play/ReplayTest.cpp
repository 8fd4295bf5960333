/*
 * Plays whole rounds with a bot and compares the board's hashes before each move, to show that a
 * restarted round depends on its seed alone. Both the game's shared chance and the bot's own
 * choices start from that seed, and nothing of the rounds in between may leak into the next.
 */
#include "game/puzzle/board/level/LevelFile.h"
#include "simulator/Play.h"
#include "support/GameTest.h"

namespace app {

using namespace simulator;
namespace {

using simulator::Bot;

class Replay : public GameTest, public testing::WithParamInterface<int> {
protected:
    /// The board's hash before each move.
    static std::vector<uint64_t> PlayOn(Round& round, uint64_t seed) {
        std::vector<uint64_t> hashes;
        Random whim(seed);
        // Ends when there are no more moves to wait for, whether the answer is null or an empty
        // list.
        for (auto moves = simulator::WaitForMoves(round); moves && !moves->empty();
             moves = simulator::WaitForMoves(round)) {
            hashes.push_back(round.Board().Hash());
            round.Board().MakeMove(Choose(Bot::GoalSeeker, round, *moves, whim));
        }
        EXPECT_TRUE(round.IsEndGame());
        return hashes;
    }

    static std::vector<uint64_t> PlayAgain(Round& round, uint64_t seed) {
        // Must come before the restart, which may already draw from chance while it sets up the
        // board.
        Chance::Get().Reseed(seed);
        round.Restart();
        return PlayOn(round, seed);
    }
};

TEST_P(Replay, TheFifthRoundIsTheFirstHashForHash) {
    Chance::Get().Reseed(7);
    const Result<Round*> round = Round::Start(RoundPlan::ForLevel(*LoadLevelFile(GetParam())).WithMoves(15));
    ASSERT_TRUE(round) << round.Reason();
    const std::vector<uint64_t> first = PlayOn(**round, 7);
    // With a few moves at least, equal hashes mean something and so do different ones.
    ASSERT_GT(first.size(), 3U);

    // These are rounds two to four. They also show that the seed matters, or the fifth could equal
    // the first for the wrong reason.
    for (const uint64_t other : {1, 2, 3}) EXPECT_NE(PlayAgain(**round, other), first);
    EXPECT_EQ(PlayAgain(**round, 7), first);
}

// Slopes and crates; a dam; carpets and stones; parcels; phases.
INSTANTIATE_TEST_SUITE_P(, Replay, testing::Values(6, 13, 30, 56, 901), testing::PrintToStringParamName());

} // namespace
} // namespace app
