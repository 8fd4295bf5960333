/*
 * Checks, without a stage, how the moves left over from a win become rockets: how many leave, when
 * they burst and which one lights the words.
 */
#include "game/stage/screen/FireworkPlan.h"

#include <gtest/gtest.h>

namespace game {
namespace {

std::vector<Firework> Rockets(std::vector<Firework> plan) {
    std::erase_if(plan, [](const Firework& each) { return !each.launch; });
    return plan;
}

TEST(FireworkPlanTest, TheSpareMovesLeaveDuringTheirCountAndTheLastOneInTimeLightsTheWords) {
    struct Case {
        int moves;
        float countSeconds;
        int rockets;
        std::optional<float> lightsTheWords; ///< When that rocket leaves.
    };
    // The rockets stop at 12, as 20 and 49 moves show. With 5 moves in 2.5 s the words are lit at
    // 1.5 s, before the count ends; a single rocket in a count of 2.6 s comes too late for them.
    for (const Case& test : {Case{0, 0, 0, {}}, Case{1, 0.4f, 1, 0.4f}, Case{1, 2.6f, 1, {}}, Case{5, 1, 5, 1.0f},
                             Case{5, 2.5f, 5, 1.5f}, Case{20, 0, 12, 0.6f}, Case{49, 1.2f, 12, 1.2f}}) {
        SCOPED_TRACE(fmt::format("{} moves in {} s", test.moves, test.countSeconds));
        const std::vector<Firework> plan = PlanFireworks(test.moves, test.countSeconds);
        EXPECT_EQ(std::ssize(Rockets(plan)), test.rockets);
        for (const Firework& rocket : Rockets(plan)) {
            // Even with a count of 0 s the rockets may spread over 0.6 s.
            EXPECT_LE(*rocket.launch, std::max(test.countSeconds, 0.6f) + 0.001f);
            EXPECT_GE(rocket.burst, *rocket.launch + 0.4f);
            EXPECT_LT(rocket.burst, kWinFadeSeconds);
        }
        const auto words = std::ranges::find(plan, FireworkSize::Words, &Firework::size);
        ASSERT_EQ(words->launch.has_value(), test.lightsTheWords.has_value());
        if (words->launch) EXPECT_NEAR(*words->launch, *test.lightsTheWords, 0.001f);
    }
}

} // namespace
} // namespace game
