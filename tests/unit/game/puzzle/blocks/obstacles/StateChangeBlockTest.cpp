/*
 * A clam opens and shuts as the player moves, and takes hits only while it is open. The start
 * given in the drawing sets where in this cycle it begins.
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

using StateChangeBlockTest = ObstacleTest;

TEST_F(StateChangeBlockTest, ItOpensAndShutsEverySecondMoveFromWhereItStarts) {
    // o is open, - is shut.
    const std::pair<int, std::string_view> cases[] = {{0, "--oo--"}, {2, "oo--oo"}, {5, "-oo--o"}, {7, "o--oo-"}};
    // The cycle has four steps, shut at 0 and 1, open at 2 and 3. A start of 5 works like 1, hence
    // -oo--o.
    for (const auto& [start, expected] : cases) {
        BeginBare(fmt::format("A: clam, start {} \n A", start));
        std::string states;
        while (states.size() < expected.size()) {
            states += At({0, 0})->IsSkillExplode() ? 'o' : '-';
            EndTurn(Mover::Board);
            EndTurn();
        }
        EXPECT_EQ(states, expected) << start;
    }
}

TEST_F(StateChangeBlockTest, OnlyAnOpenOneTakesHits) {
    BeginBare("A: clam \n B: clam, start 2 \n ArB \n #r#");
    Strike({0, 0}, {.count = 3, .isBooster = true});
    Pop({1, 0});
    EXPECT_EQ(Shown(), "2../#.#");
}

} // namespace
} // namespace game
