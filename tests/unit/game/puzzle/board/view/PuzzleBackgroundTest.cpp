/*
 * Draws the board's background for a level full of holes and compares the picture with an approved
 * one.
 */
#include "game/puzzle/board/view/PuzzleBackground.h"

#include "engine/render/Camera.h"
#include "engine/scene/Prefab.h"
#include "script/Player.h"
#include "support/DrawnLevel.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"

namespace game {
namespace {

// The base class starts the engine with these options, so the size of the picture has to be fixed
// before the fixture's body runs.
EngineOptions SquareScreen() {
    EngineOptions options = HeadlessOptions();
    options.screenWidth = options.screenHeight = 440;
    return options;
}

struct PuzzleBackgroundTest : EngineTest {
    PuzzleBackgroundTest() : EngineTest(SquareScreen()) {}
};

TEST_F(PuzzleBackgroundTest, ItsRimFollowsHolesOfEveryShape) {
    PuzzleBackground& background = *Instantiate<PuzzleBackground>("boards/puzzle_game_background", nullptr);
    background.Object().SetScale(1.0f / 600);
    // A small level goes first, so that anything left of its rim would show in the picture of the
    // second.
    background.OnLoadedLevel(DrawnLevel(".."));
    // The holes touch the edges, meet at corners, form a solid block of 3 by 3 and close a ring
    // around a single cell, so the rim has to turn both outwards and inwards.
    background.OnLoadedLevel(DrawnLevel(R"(##....#.#
                                           #..#..###
                                           ......#.#
                                           .###.....
                                           .#.#.###.
                                           .###.###.
                                           ..#..###.
                                           ..#......
                                           .........)"));
    SceneObject::Create("camera").Add<Camera>().SetBackground(Color());
    EXPECT_TRUE(LooksAsApproved(*player::TakePicture(), "board_background"));
}

} // namespace
} // namespace game
