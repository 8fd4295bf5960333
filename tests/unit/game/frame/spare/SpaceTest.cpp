/*
 * Checks directions, angles, intersections and conversions between object, world, viewport and
 * screen. The plain tests are pure arithmetic, while the fixture's test builds a scene, because
 * the viewport check depends on whether there is a camera.
 */
#include "engine/device/Screen.h"
#include "game/frame/spare/Projections.h"
#include "support/EngineTest.h"

namespace game {
namespace {

TEST(Space, ALookRotationTurnsForwardToItsTargetAndKeepsTheHorizonLevel) {
    for (const Vec3 target : {Vec3{3, 0, 0}, {0, 0, -2}, {-1, 2, 3}, {0, 5, 0}}) {
        const Quaternion rotation = Math::LookRotation(target, {});
        EXPECT_LT(Length3(ToRotationVector(rotation, {0, 0, 1}) - Normalized3(target)), 1e-5f);
        EXPECT_NEAR(ToRotationVector(rotation, {1, 0, 0}).y, 0, 1e-5f);
    }
}

TEST(Space, AnglesHaveASign) {
    // Only the parts across the axis count: with y dropped, turning from z to x about y is 90
    // degrees, and the other way round is -90.
    EXPECT_FLOAT_EQ(Math::AngleAroundAxis({0, 7, 1}, {1, -3, 0}, {0, 2, 0}), 90);
    EXPECT_FLOAT_EQ(Math::AngleAroundAxis({1, -3, 0}, {0, 7, 1}, {0, 2, 0}), -90);
    EXPECT_TRUE(Math::SightAngle({-1, 0, 0}, kPi / 2 + 0.7f));
    EXPECT_FALSE(Math::SightAngle({1, 0, 0}, kPi / 2));
}

TEST(Space, ARayMeetsAPlaneBehindItButNotOneAlongIt) {
    const Plane floor{{0, 1, 0}, 2};
    // The plane is y = -2, so the ray has to run backwards: (1, 0, 0) - 2 * (1, 1, 0) = (-1, -2,
    // 0).
    EXPECT_EQ(Math::PlaneRayIntersection(floor, {{1, 0, 0}, {1, 1, 0}}), (Vec3{-1, -2, 0}));
    EXPECT_EQ(Math::PlaneRayIntersection(floor, {{1, 0, 0}, {1, 0, 0}}), (Vec3{1, 0, 0}));
}

using ProjectionsTest = EngineTest;

TEST_F(ProjectionsTest, FollowTheObjectAndTheCamera) {
    SceneObject& object = SceneObject::Create("far");
    object.SetPosition({10, 0});
    object.SetRotation(90);
    object.SetScale(2);
    // This way the scale is left out: (1, 0) turns to (0, 1) and moves to (10, 1). The way back
    // does divide by it, which gives 0.5.
    EXPECT_LT(Distance(ToTransformVector(object, {1, 0}), {10, 1}), 1e-5f);
    EXPECT_LT(Distance(MultiplyPosition(object, {10, 1}), {0.5f, 0}), 1e-5f);
    EXPECT_TRUE(IsViewportPosition(object));

    const Camera& camera = SceneObject::Create("camera").Add<Camera>();
    EXPECT_FALSE(IsViewportPosition(object));
    EXPECT_TRUE(Math::WorldPointInViewport(camera.View().max));
    EXPECT_EQ(Math::WorldPointToScreenSpace({}), Screen::Get().Size() / 2);
}

} // namespace
} // namespace game
