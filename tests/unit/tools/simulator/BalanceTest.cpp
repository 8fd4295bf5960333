#include "simulator/Balance.h"

#include "support/GameTest.h"

namespace simulator {
namespace {

using Balancing = GameTest;

TEST_F(Balancing, TheLimitLetsThroughTheShareThatAStageAimsAt) {
    Plays seeker;
    for (int moves = 21; moves <= 120; ++moves) seeker.all.push_back({.isWon = true, .moves = moves, .score = 1000});

    const std::pair<int, int> percentWonByStage[] = {{2, 98},  {10, 90}, {11, 97}, {14, 89},
                                                     {15, 70}, {30, 54}, {40, 47}};
    for (const auto [stage, percent] : percentWonByStage) {
        const Balance balance = SuggestBalance(stage, seeker);
        EXPECT_NEAR(100 * seeker.ShareWonWithin(balance.moves), percent, 0.01) << "stage " << stage;
        EXPECT_TRUE(std::ranges::is_sorted(balance.starScores, std::less_equal()));
    }
}

TEST(Tuning, ChangesTwoCellsOfItsRowsAndNothingElse) {
    const Result<std::string> table = WithBalances("index,starScore,note,limitValue\n"
                                                   "1,\"{1,2,3}\",\"a, b\",5\n"
                                                   "2,\"{1,2,3}\",,5\n",
                                                   {{1, {17, {100, 200, 300}}}});
    EXPECT_EQ(*table, "index,starScore,note,limitValue\n1,\"{100,200,300}\",\"a, b\",17\n2,\"{1,2,3}\",,5\n");
    EXPECT_FALSE(WithBalances("index,gold\n1,5\n", {}));
}

} // namespace
} // namespace simulator
