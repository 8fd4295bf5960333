/*
 * Draws a trail behind an object that moves one unit per Tick, and checks its width, its length
 * and where it must break off. The constructor leaves the object at y 30 with its way behind it.
 */
#include "engine/render/TrailRenderer.h"

#include "unit/engine/render/DrawingTest.h"

namespace engine {
namespace {

class RenderTrail : public DrawingTest {
protected:
    RenderTrail() {
        mTrail.SetColor(kRed);
        mTrail.SetWidth(6);
        mTrail.SetLife(0.5f);
        for (int y = -30; y <= 30; ++y) MoveTo({0, static_cast<float>(y)});
    }

    void MoveTo(Vec2 position) {
        mTrail.Object().SetPosition(position);
        Tick();
    }

    TrailRenderer& mTrail = SceneObject::Create("trail", &mStage).Add<TrailRenderer>();
};

TEST_F(RenderTrail, CoversTheLastOfTheWayAndShrinksAtRest) {
    // A width of 6 reaches 3 to each side. Half a second of life covers about 30 units, so the
    // tail is near 0; after a quarter second at rest it is near 15.
    EXPECT_EQ(Seen(2, 1), "ff0000");
    EXPECT_EQ(Seen(4, 1), "000000");
    EXPECT_EQ(Seen(0, -2), "000000");
    TickFor(0.25f);
    EXPECT_EQ(Seen(0, 13), "000000");
    EXPECT_EQ(Seen(0, 17), "ff0000");
    TickFor(0.3f);
    EXPECT_EQ(Seen(0, 29), "000000");
}

TEST_F(RenderTrail, DrawsNoLineAcrossAJump) {
    mTrail.Clear();
    MoveTo({0, -30});
    EXPECT_EQ(Seen(), "000000");

    mTrail.Object().SetActive(false);
    mTrail.Object().SetActive(true);
    MoveTo({0, 30});
    EXPECT_EQ(Seen(), "000000");
}

} // namespace
} // namespace engine
