/*
 * A machine covers 2 x 2 cells but is one tile with one count of hits. The tests compare the
 * number it shows with its look, and check that a pop touching several cells costs one hit.
 */
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "support/ObstacleTest.h"

namespace game {
namespace {

using VendingBlockTest = ObstacleTest;

TEST_F(VendingBlockTest, ItsNumberTellsTheHitsLeftWhileItsLookRunsAhead) {
    for (const int hits : {1, 2, 8}) {
        BeginBare(fmt::format("A: machine, {} hits \n AA \n AA", hits));
        const Ref<ObstacleBlock> machine = dynamic_cast<ObstacleBlock*>(At({1, 1}));
        std::string looks;
        for (int left = hits; left > 0; --left) {
            ASSERT_TRUE(machine) << left << " of " << hits;
            EXPECT_EQ(machine->Object().FindBelow<TileTextRenderer>(Inactive::Skip)->GetShieldCount(), left);
            looks += std::to_string(machine->GetCurrentAinmStep());
            Strike({1, 1});
        }
        EXPECT_FALSE(machine) << hits;
        // The look goes by the hits taken, not by those left: a machine of 2 hits shows 1 twice
        // and is gone before it could reach 2.
        EXPECT_EQ(looks, std::string("11223333").substr(0, hits));
    }
}

TEST_F(VendingBlockTest, AGroupOrABlastThatTouchesSeveralOfItsCellsIsOneHit) {
    BeginBare("A: machine, 8 hits \n *AAr \n #AAr");
    Pop({3, 0});
    Pop({0, 0});
    EXPECT_EQ(Shown(), ".66./#66.");
}

} // namespace
} // namespace game
