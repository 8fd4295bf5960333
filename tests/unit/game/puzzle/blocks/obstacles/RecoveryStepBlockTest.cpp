#include "support/ObstacleTest.h"

namespace game {
namespace {

using RecoveryStepBlockTest = ObstacleTest;

TEST_F(RecoveryStepBlockTest, ItHealsOneStepAfterEachPeriodWithoutAHit) {
    // x is a hit, m a player's move, b a turn of the board's; beneath, the hits that it needs after each.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"xxmmmmmmmm", "2111122333"},
        {"xmmmxmmm", "22221112"},
        {"xmmbbbbmm", "222222223"},
        {"xxxmm", "21..."},
    };
    for (const auto& [events, expected] : cases) {
        BeginBare("h");
        std::string needed;
        for (const char event : events) {
            if (event == 'x') Strike({0, 0});
            else EndTurn(event == 'm' ? Mover::Player : Mover::Board);
            needed += Shown();
        }
        EXPECT_EQ(needed, expected) << events;
    }
}

} // namespace
} // namespace game
