/*
 * Checks rounding, angles, overlaps and random draws at values where a slightly different formula
 * would give another result. The random tests start from a fixed seed, so a failure can be
 * repeated.
 */
#include "game/frame/spare/Numbers.h"

#include "game/frame/spare/Chances.h"
#include "game/frame/spare/Geometry.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Numbers, RoundInSinglePrecision) {
    // 0.53f lies just under 0.53, so its hundredfold stays under 53 and is cut to 52.
    EXPECT_EQ(ToPercentage(0.53f), 52);
    EXPECT_EQ(ToPercentage(0.5f), 50);
    EXPECT_EQ(Math::RoundFromZeroToInt(-0.5f), -1);
    EXPECT_EQ(Math::Rate2Percent(50, 1), 0);
    // Halves go to the even neighbour: 50 percent of 3 is 1.5 and gives 2, and 50 percent of 5 is
    // 2.5 and gives 2 as well.
    EXPECT_EQ(Math::Rate2Percent(50, 3), 2);
    EXPECT_EQ(Math::Rate2Percent(50, 5), 2);
    EXPECT_EQ(Math::RadianIn2PI(2 * kPi), 0);
    EXPECT_FLOAT_EQ(Math::RadianIn2PI(-0.5f), 2 * kPi - 0.5f);
}

TEST(Geometry, TouchingCountsForCirclesOnly) {
    const Rect square{{0, 0}, {1, 1}};
    EXPECT_FALSE(OverlapsRectangle(square, {1, 0}, 1, 1));
    EXPECT_TRUE(OverlapsRectangle(square, {-0.9f, -0.9f}, 1, 1));
    EXPECT_TRUE(OverlapsCircle({0, 0}, 1, {2, 0}, 1));
    EXPECT_TRUE(OverlapsRectangleCircle(square, {2, 0.5f}, 1));
    EXPECT_FALSE(OverlapsRectangleCircle(square, {1.8f, 1.8f}, 1));
}

TEST(Chances, ComeTrueAsOftenAsTheySay) {
    Random random(1);
    const std::pair<std::function<bool()>, double> cases[] = {
        {[&] { return Math::RandomSign(random) == 1; }, 2.0 / 3},
        {[&] { return Math::RandomBool(random); }, 0.5},
        {[&] { return Math::RandomInt(5, 1, Math::Sign::AsDrawn, random) == 5; }, 0.2},
        {[&] { return Math::RandomInt(3, 3, Math::Sign::Random, random) == -3; }, 1.0 / 3},
        {[&] { return Math::RandomInt(INT_MAX - 1, INT_MAX, Math::Sign::AsDrawn, random) == INT_MAX; }, 0.5},
        {[&] { return ToRandomProb(1, random); }, 0.01},
        {[&] { return ToRandomProb(100, random); }, 1},
        {[&] { return ToRandomProb(0.005f, random); }, 0},
        {[&] { return ToRandomProb2(0.25f, random); }, 0.25},
    };
    constexpr int kRolls = 100'000;
    for (const auto& [roll, share] : cases) {
        int hits = 0;
        for (int i = 0; i < kRolls; ++i) hits += roll();
        // Four standard deviations are allowed, about 632 hits for a share of 0.5. For shares 0
        // and 1 the margin is 0, so those must hold on every roll.
        EXPECT_NEAR(hits, share * kRolls, 4 * std::sqrt(kRolls * share * (1 - share)));
    }
}

TEST(Chances, NoChanceDrawsNothing) {
    Random random(1);
    EXPECT_EQ(ToRandomCase(0, 'a', 'b', random), 'b');
    EXPECT_EQ(ToRandomMul(0, 1, 2, random), 0);
    // The next number matches that of a fresh generator with the same seed only if nothing was
    // drawn before.
    EXPECT_EQ(random.Next(), Random(1).Next());
}

} // namespace
} // namespace game
