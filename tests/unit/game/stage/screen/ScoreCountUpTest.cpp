/*
 * Checks how long a score takes to count up, and what it shows halfway and at the end.
 */
#include "game/stage/screen/ScoreCountUp.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ScoreCountUp, RunsEvenlyAlongTheBarAndThenQuicklyBeyondIt) {
    // The bar takes 2 s, shared evenly by its steps, however far apart they are. With 1000, 1200
    // and 4000 each step gets 2/3 s, so after 1 s the count is halfway through the second: 1000 +
    // 200 / 2 = 1100. With 900, 900 and 2000 a score of 300 is a third of the first step, thus 1/3
    // * 2/3 = 2/9 s.
    const struct {
        const char* what;
        std::vector<int> steps;
        int from, to;
        Points points;
        float seconds;
        int halfway;
    } cases[] = {
        {"the whole bar", {1000, 1200, 4000}, 0, 4000, Points::Played, 2, 1100},
        {"half a star", {1000, 2000}, 0, 500, Points::Played, 0.5f, 250},
        {"a little beyond the bar", {1000}, 1000, 1250, Points::Played, 0.15f, 1125},
        {"far beyond it", {1000}, 2000, 9000, Points::Played, 0.3f, 5500},
        {"a bonus beyond it", {1000}, 2000, 9000, Points::Bonus, 0.6f, 5500},
        {"two stars at one score, both still ahead", {900, 900, 2000}, 0, 300, Points::Played, 2.0f / 9, 150},
        {"no change", {1000}, 400, 400, Points::Played, 0, 400},
    };
    for (const auto& each : cases) {
        const ScoreCountUp count(each.steps, each.from, each.to, each.points);
        EXPECT_NEAR(count.Seconds(), each.seconds, 1e-4f) << each.what;
        EXPECT_EQ(count.ScoreAt(count.Seconds() / 2), each.halfway) << each.what;
        EXPECT_EQ(count.ScoreAt(count.Seconds()), each.to) << each.what;
    }
}

} // namespace
} // namespace game
