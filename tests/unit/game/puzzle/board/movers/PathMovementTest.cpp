/*
 * Queues a slide round three stops and then a path on one mover, and samples position and arrival
 * count every 0.15 seconds.
 */
#include "game/puzzle/board/movers/PathMovement.h"

#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using PathMovementTest = EngineTest;

TEST_F(PathMovementTest, ASlideGoesRoundItsRingAndAFurtherMoveWaitsForIt) {
    std::vector<const SceneObject*> ring;
    for (const float x : {1.0f, 2.0f, 3.0f}) {
        SceneObject& stop = SceneObject::Create("stop");
        stop.SetPosition({x, 0});
        ring.push_back(&stop);
    }
    SceneObject& object = SceneObject::Create("rider");
    auto& mover = object.Add<SliderMovement>();
    int arrivals = 0;
    mover.Move(ring, 0, [&arrivals] { ++arrivals; });
    mover.PathMovement::Move({{7, 0}, {9, 0}}, 0.3f, [&arrivals] { ++arrivals; });

    // The slide starts from the stop at 1, so it shows 2, 3 and 1 again before its callback runs.
    // The path then spends 0.3 seconds on two points, reaching 7 halfway.
    for (const auto& [x, arrived] : {std::pair{2, 0}, {3, 0}, {1, 1}, {7, 1}, {9, 2}}) {
        TickFor(0.15f);
        EXPECT_NEAR(object.Position().x, x, 0.001f);
        EXPECT_EQ(arrivals, arrived);
    }
}

} // namespace
} // namespace game
