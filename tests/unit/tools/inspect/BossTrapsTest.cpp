/*
 * Draws small boss levels that can't work and expects a telling reason for each. Some drawings are
 * refused while they are read, others load and are caught by FindLevelTraps, and the test treats
 * both alike.
 */
#include "inspect/BossTraps.h"

#include "game/puzzle/board/level/LevelDrawing.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using BossTraps = GameTest;

TEST_F(BossTraps, AreNamedByTheReaderOrTheCheck) {
    // Positions are column, then row, from 0: "to 0,5" leaves a board of one row.
    const std::pair<std::string, const char*> cases[] = {
        {"A: ghost\n A.", "needs the end of its way"},
        {"A: ghost, to 0,5\n A.", "no place on the board"},
        {"A: muncher, to 0,1\n A.\n ..", "needs a wish"},
        {"A: hare, hunts r\n AA\n AA", "hunts * or f"},
        {"A: ghost, to 0,2\n A.\n 1.\n ..", "the ghost at (0, 0) can't get past (0, 1)"},
        {"A: ghost, to 1,2\nB: fox\n .A\n BB\n BB", "can't get past (1, 1)"},
        {"A: ghost, to 1,1\n A.\n ..", "another cell of its row or column"},
        {"A: ghost, to 0,0\n ..\n A.", "only downwards"},
        {"A: muncher, to 1,0, eats 3 red\n A.", "only along its column"},
        {"A: muncher, to 0,1, eats 3 orange\n A.\n ..", "eats a colour that the level lacks"},
        {"A: crab, to 1,0\n A.", "makes a colour that the level lacks"},
        {"goals: jelly\nA: jelly, to 0,1\n A.\n ..", "can't be beaten"},
    };
    const auto blocks = [](int index) { return BlockTables::GetBlockData(index).Get(); };
    for (const auto& [drawing, trap] : cases) {
        const Result<Level> level = ReadLevelDrawing(drawing, "1.level");
        // A refused drawing gives no level to check, so its reason becomes a list of one. Other
        // traps may stand beside the expected one, since these tiny levels lack much else.
        const auto said = level ? inspect::FindLevelTraps(*level, blocks) : std::vector{std::string(level.Reason())};
        EXPECT_THAT(said, testing::Contains(testing::HasSubstr(trap))) << drawing;
    }
}

} // namespace
} // namespace game
