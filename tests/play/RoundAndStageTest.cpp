// What the bots find out on a `Round` holds for players only while it plays as the real controller does.

#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "simulator/Bots.h"
#include "support/StageTest.h"

namespace simulator {
namespace {

constexpr uint64_t kSeed = 5;
/// Both get each move in the same tick, when even a long chain is over.
constexpr float kSecondsPerMove = 8;

struct Record {
    std::vector<uint64_t> hashes;
    std::vector<int> scores;
};

class RoundAndStage : public StageTest, public testing::WithParamInterface<std::pair<int, Bot>> {
protected:
    /// `choose` answers the position of a move among those of the board.
    Record Play(IPuzzleStage& stage, PuzzleBoard& board, const auto& choose) {
        Record record;
        while (!stage.IsGoalsComplete() && stage.CurrentLimit() > 0) {
            TickFor(kSecondsPerMove);
            record.hashes.push_back(board.Hash());
            record.scores.push_back(stage.CurrentScore().score);
            if (stage.IsGoalsComplete()) break;
            const std::vector<PuzzleMove> moves = board.ListMoves();
            if (moves.empty()) throw std::runtime_error("The board has no move.");
            board.MakeMove(moves.at(choose(moves)));
        }
        TickFor(kSecondsPerMove);
        record.scores.push_back(stage.CurrentScore().score);
        return record;
    }
};

TEST_P(RoundAndStage, TheSameSeedAndMovesGiveTheSameBoardsScoreAndOutcome) {
    const auto [stageId, bot] = GetParam();
    std::deque<size_t> choices;
    Random whim(kSeed);

    Chance::Get().Reseed(kSeed);
    Round& round = **Round::Start(RoundPlan::ForStage(StageModeType::Normal, stageId));
    const Record plain = Play(round, round.Board(), [&](const std::vector<PuzzleMove>& moves) {
        return choices.emplace_back(&Choose(bot, round, moves, whim) - moves.data());
    });
    const bool isWon = round.GetState() == Round::State::Won;
    ASSERT_GT(choices.size(), 3U);
    round.Object().Destroy();

    Chance::Get().Reseed(kSeed);
    EnterStage(stageId);
    Shown<UIMissionAlarmPopup>()->ClosePopup();
    const Record real = Play(Stage(), Board(), [&](const auto&) {
        if (choices.empty()) throw std::runtime_error("The stage goes on, where the round has ended.");
        const size_t choice = choices.front();
        choices.pop_front();
        return choice;
    });
    EXPECT_EQ(real.hashes, plain.hashes);
    EXPECT_EQ(real.scores, plain.scores);
    EXPECT_EQ(Save().GetBestClearStageNormal() == stageId, isWon);
    EXPECT_EQ(isWon, bot == Bot::GoalSeeker) << "the cases are to hold a win and a loss";
}

INSTANTIATE_TEST_SUITE_P(, RoundAndStage,
                         testing::Values(std::pair(10006, Bot::GoalSeeker), std::pair(10011, Bot::GoalSeeker),
                                         std::pair(10030, Bot::AnyGroup)),
                         [](const auto& each) { return std::to_string(each.param.first); });

} // namespace
} // namespace simulator
