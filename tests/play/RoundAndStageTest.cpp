// What the bots find out on a `Round` holds for players only while it plays as the real controller does.

#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "simulator/Bots.h"
#include "support/StageTest.h"

namespace simulator {
namespace {

constexpr uint64_t kSeed = 5;
/// Both get each move in the same tick, when even a long chain is over.
constexpr float kSecondsPerMove = 8;

// One hash and one score are taken per pass of the loop, and a last score at the end, so there is
// one score more than there are hashes.
struct Record {
    std::vector<uint64_t> hashes;
    std::vector<int> scores;
};

struct Case {
    int stageId;
    int moves;
    bool isWon;
};

class RoundAndStage : public StageTest, public testing::WithParamInterface<Case> {
protected:
    /// `choose` answers the position of a move among those of the board.
    Record Play(IPuzzleStage& stage, PuzzleBoard& board, const auto& choose) {
        Record record;
        // Lets the board come to rest, records it, and then moves. The goals are checked again
        // after the ticks, because the last chain may have completed them.
        while (!stage.IsGoalsComplete() && stage.CurrentLimit() > 0) {
            TickFor(kSecondsPerMove);
            record.hashes.push_back(board.Hash());
            record.scores.push_back(stage.CurrentScore().score);
            if (stage.IsGoalsComplete()) break;
            const std::vector<PuzzleMove> moves = board.ListMoves();
            // A board without moves would otherwise keep the loop going for ever, since neither
            // goals nor limit would change.
            if (moves.empty()) throw std::runtime_error("The board has no move.");
            board.MakeMove(moves.at(choose(moves)));
        }
        TickFor(kSecondsPerMove);
        record.scores.push_back(stage.CurrentScore().score);
        return record;
    }
};

TEST_P(RoundAndStage, TheSameSeedAndMovesGiveTheSameBoardsScoreAndOutcome) {
    const auto [stageId, limit, isWon] = GetParam();
    RoundPlan plan = RoundPlan::ForStage(StageModeType::Normal, stageId).WithMoves(limit);
    // Takes the level from the stage's own loader, so that both sides play the same one.
    plan.level = *Stage().LoadLevelOf(StageModeType::Normal, stageId);
    std::deque<size_t> choices;
    Random whim(kSeed);

    Chance::Get().Reseed(kSeed);
    Round& round = **Round::Start(plan);
    const Record plain = Play(round, round.Board(), [&](const std::vector<PuzzleMove>& moves) {
        // Choose answers a reference into the list, so the distance from its start is the position
        // of the move. Positions are kept rather than moves, because the real board makes a list
        // of its own.
        return choices.emplace_back(&Choose(Bot::GoalSeeker, round, moves, whim) - moves.data());
    });
    EXPECT_EQ(round.GetState(), isWon ? Round::State::Won : Round::State::Lost);
    // The round is taken away before the real stage begins, so that it cannot draw from the shared
    // chance as well.
    round.Object().Destroy();

    // The same seed once more, before anything of the real stage is set up, so both boards draw
    // the same numbers in the same order.
    Chance::Get().Reseed(kSeed);
    // Hands over the plan with its changed number of moves. Without it the stage would run with
    // its own limit.
    Stage().ReplaceStage(plan.stage, *plan.level);
    EnterStage(stageId);
    Shown<UIMissionAlarmPopup>()->ClosePopup();
    const Record real = Play(Stage(), Board(), [&](const auto&) {
        // The choices were recorded from the plain round, so running out of them means that the
        // two have parted.
        if (choices.empty()) throw std::runtime_error("The stage goes on, where the round has ended.");
        const size_t choice = choices.front();
        choices.pop_front();
        return choice;
    });
    EXPECT_EQ(real.hashes, plain.hashes);
    EXPECT_EQ(real.scores, plain.scores);
    EXPECT_EQ(Save().GetBestClearStageNormal() == stageId, isWon);
}

// Two stages that are won and one that five moves are too few for, so both outcomes are compared.
INSTANTIATE_TEST_SUITE_P(, RoundAndStage,
                         testing::Values(Case{10006, 60, true}, Case{10011, 60, true}, Case{10030, 5, false}),
                         [](const auto& each) { return std::to_string(each.param.stageId); });

} // namespace
} // namespace simulator
