/*
 * A windmill survives a blast beside it, and its sails stand still while the tiles are held.
 */
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "support/ObstacleTest.h"

namespace game {
namespace {

using WindmillBlockTest = ObstacleTest;

TEST_F(WindmillBlockTest, ItOutlastsABlastAndTurnsOnlyWhileTheBlocksMayMove) {
    BeginBare("xx* \n xx#");
    const Ref<Tile> windmill = At({1, 1});
    Pop({2, 0});
    // The lambda below keeps a reference to the windmill's animator, so the test can't go on
    // without the windmill.
    ASSERT_TRUE(windmill);

    const auto turns = [&, &sails = windmill->Object().Get<Animator>()] {
        const float before = sails.Progress();
        TickFor(0.1f);
        return sails.Progress() != before;
    };
    EXPECT_TRUE(turns());
    Board().SetTileHoldSimulate(true);
    EXPECT_FALSE(turns());
    Board().SetTileHoldSimulate(false);
    EXPECT_TRUE(turns());
}

} // namespace
} // namespace game
