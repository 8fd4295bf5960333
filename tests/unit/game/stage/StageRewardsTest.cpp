/*
 * Checks the reward arithmetic of a stage on plain numbers: event score, grade, gold and medals.
 */
#include "game/stage/StageRewards.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(StageRewardsTest, TheEventScoreRoundsHalvesToTheEvenNumber) {
    // A quarter of 1234 is 308.5 and goes down to 308; a quarter of 1238 is 309.5 and goes up to
    // 310.
    EXPECT_EQ(GetEventScore(1234, 25), 308);
    EXPECT_EQ(GetEventScore(1238, 25), 310);
    EXPECT_EQ(GetEventScore(1238, 0), 0);
    // The product before the division is 5,000,000,000, more than a 32-bit int holds.
    EXPECT_EQ(GetEventScore(50'000'000, 100), 50'000'000);
}

TEST(StageRewardsTest, AScoreEarnsTheStarsThatItReaches) {
    constexpr std::array kStarScore{1000, 2000, 3000};
    for (const auto& [score, grade] : {std::pair{999, 0}, {1000, 1}, {2500, 2}, {3000, 3}})
        EXPECT_EQ(GetResultGrade(kStarScore, score), grade) << score;
    EXPECT_EQ(GetResultGrade({}, 5000), 0);
}

TEST(StageRewardsTest, GoldAddsSpareMovesAndEachStar) {
    constexpr std::array kStarGold{20, 30, 50};
    const GoldRates rates{100, 10, kStarGold};
    EXPECT_EQ(GetGoldReward(rates, 4, 2), 190);
    // Minus one spare move counts as none, and a fourth star adds nothing: 100 + 20 + 30 + 50.
    EXPECT_EQ(GetGoldReward(rates, -1, 4), 200);
}

TEST(StageRewardsTest, FewerTriesEarnMoreMedals) {
    for (const auto& [tries, medals] : {std::pair{0, 3}, {1, 3}, {2, 2}, {3, 1}, {9, 1}})
        EXPECT_EQ(GetMedalCount(StageModeType::Normal, tries), medals) << tries;
    EXPECT_EQ(GetMedalCount(StageModeType::Challenge, 9), 3);
}

} // namespace
} // namespace game
