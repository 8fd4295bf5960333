/*
 * Checks obstacle levels as a whole, from their drawings. Random play must bring each kind's goal
 * home, a faulty drawing must be refused with a reason that names the mistake, and levels that can
 * be read but hardly won must be reported as traps. Each test runs through a table of drawings,
 * and the drawing is printed with a failure to tell which case it was.
 */
#include "game/puzzle/board/level/LevelDrawing.h"
#include "inspect/LevelTraps.h"
#include "support/ObstacleTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;
using ObstacleLevels = ObstacleTest;

TEST_F(ObstacleLevels, RandomMovesKeepTheBoardInOrderAndFinishEachKindsGoal) {
    const char* const cases[] = {
        "goals: balloons \n ..... $$$$$ \n ..i.. ..z..",
        "goals: 3 balloons \n drops: 3 i \n ..... $$$$$ \n .xx.. $$$$$ \n .xx.. $$$$$",
        "goals: ice \n Z: ice, 3 hits \n ..... \n .*... .Z.z.",
        "goals: parcels \n A: parcel of red \n B: parcel of * \n ..... \n .A.B.",
        "goals: sacks, 6 crates \n A: sack of 1 \n ..... \n .A.A. \n .....",
        "goals: picture \n ..... \n ..... .ccc. .aaa.",
        "goals: letters, sorter \n A: letter U \n ..... \n .A.m.",
        "goals: machine \n A: machine, 4 hits \n ..... \n .AA.. \n .AA..",
        "goals: cacti, clams \n A: clam \n ..... \n .h.A.",
        "goals: goo \n ..... \n .s.s.",
        "goals: duck \n ..... \n ._?_. .uuu.",
    };
    for (const char* top : cases) {
        SCOPED_TRACE(top);
        // A case gives just the top of its board; the same three open rows are added below each.
        Begin(LevelOf(fmt::format("{} \n ..... \n ..... \n .....", top), "colors: red blue green\n"));
        PlayAtRandom(80);
        EXPECT_TRUE(mRound.IsGoalsComplete()) << Shown();
    }
}

TEST_F(ObstacleLevels, MistakesInADrawingAreNamed) {
    const std::pair<const char*, const char*> cases[] = {
        {"#. $.", "a post stands in an open cell"},
        {"A: parcel \n A", "say what the parcel holds"},
        {"A: sack of red \n A", "no sack of red"},
        {"x. \n ..", "a windmill is drawn 2 x 2"},
        {"... aa.", "a picture is drawn"},
        {"... .aa \n ... aa. \n ... ...", "a picture is drawn"},
        {".... aaa. ...c", "a picture needs a carpet"},
        {"A: letter Q \n A", "a letter is one of"},
        {"A: clam, start -1 \n A", "a clam starts 0 or more"},
        {"spreads: 2 \n .", "there is no goo"},
        {"spreads: 0 \n s", "1 or more blocks"},
        {"?", "a duck needs a basket"},
        {". u", "a basket stands on"},
    };
    for (const auto& [drawing, reason] : cases) {
        const Result<Level> level = ReadLevelDrawing(drawing);
        // ASSERT ends the test here, before Reason() is asked of a result that holds a level.
        ASSERT_FALSE(level) << drawing;
        // Comparing a part of the message leaves its other words free to change.
        EXPECT_THAT(level.Reason(), HasSubstr(reason));
    }
}

TEST_F(ObstacleLevels, TheirTraps) {
    // Joins the traps of a level into one text, so that a case finds its own trap even if the
    // level has others.
    const auto trapsOf = [](const char* drawing) {
        const auto blocks = [](int index) { return BlockTables::GetBlockData(index).Get(); };
        return fmt::to_string(fmt::join(inspect::FindLevelTraps(LevelOf(drawing, ""), blocks), " "));
    };
    // In the first case the balloon at (0, 2) rises straight to (0, 0), but the post stands at (1,
    // 0). In the case of 4 crates, the sack accounts for three, which leaves the goal one short.
    const std::pair<const char*, const char*> cases[] = {
        {"goals: balloons \n ... .$. \n ... \n i..", "can end at (0, 0)"},
        {"goals: balloons \n ... .$. \n ... \n #.. \n .i.", "can end at (0, 0)"},
        {"goals: balloons \n L.. ..$ \n ... \n i..", "can end at (1, 0)"},
        {"goals: 2 balloons \n drops: 2 i \n ... $$.", "can end at (2, 0)"},
        {"colors: red blue green \n goals: sorter \n .m.", "exactly 4 colours"},
        {"goals: ice \n xx. .z. \n xx. \n ...", "covers (1, 0)"},
        {"goals: 4 crates \n A: sack of 1 \n .A.", "and 3 are wrapped up"},
        {"goals: crates, 0 clams \n .1.", "wants none of block 515 (clam)"},
        {"goals: windmill \n xx. \n xx. \n ...", "block 470 (windmill), which never goes"},
    };
    for (const auto& [drawing, trap] : cases) EXPECT_THAT(trapsOf(drawing), HasSubstr(trap)) << drawing;
    // L and R close the top corners, so a balloon from either side ends at (1, 0), under the post.
    // In the third case above, the post is elsewhere.
    EXPECT_EQ(trapsOf("goals: balloons \n L.R .$. \n ... \n i.."), "");
}

} // namespace
} // namespace game
