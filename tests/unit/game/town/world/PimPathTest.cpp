#include "game/town/world/PimPath.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(PimPathTest, ResidentsTendToTheEndAndTurnBackThere) {
    struct Case {
        int from;
        int points;
        bool isForward;
        int chance;
        std::optional<std::pair<int, bool>> next;
    };
    constexpr int kForwardRate = 70;
    const Case cases[] = {
        {0, 4, true, 99, {{1, true}}},   // Only one way to go.
        {1, 4, true, 69, {{2, true}}},   //
        {1, 4, true, 70, {{0, true}}},   // Back at the beginning.
        {2, 4, true, 0, {{3, false}}},   // The end: from now on rather back.
        {2, 4, false, 29, {{3, false}}}, //
        {2, 4, false, 30, {{1, false}}}, //
        {3, 4, false, 0, {{2, false}}},  //
        {0, 1, true, 0, {}},             // Nowhere to go.
    };
    for (const Case& each : cases) {
        const auto step = PimPath::ChooseNext(each.from, each.points, each.isForward, kForwardRate, each.chance);
        const auto next = step ? std::optional(std::pair(step->next, step->isForward)) : std::nullopt;
        EXPECT_EQ(next, each.next) << each.from << " of " << each.points << ", chance " << each.chance;
    }
}

} // namespace
} // namespace game
