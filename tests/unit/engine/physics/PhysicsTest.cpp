/*
 * Checks the physics through scene objects: bodies move them, listeners hear their contacts, and
 * queries find their colliders. Fixed makes a box collider, Falling adds a body that can't turn,
 * and Weightless also takes away its gravity. Around and Found turn a query's result into the
 * joined names of the objects, so one string shows what was found and in which order. Lengths and
 * speeds are in units, and 60 ticks make a second.
 */
#include "engine/physics/Physics.h"

#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactListener.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

constexpr Layer kOtherLayer{20};

class Doorbell final : public Component, public ContactListener {
public:
    void OnContactBegan(Collider& own, Collider& other) override { ring(own, other); }

    // Has to be set before the first contact, for calling an empty std::function throws.
    std::function<void(Collider&, Collider&)> ring;
};

/// A metre is two units, so that a forgotten conversion shows.
class PhysicsTest : public EngineTest {
protected:
    PhysicsTest() { Physics::Get().BeginWorld({.unitsPerMeter = 2, .gravity = {0, -20}, .substeps = 2}); }

    static SceneObject& Fixed(std::string name, Vec2 position, Vec2 size = {2, 2}, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(std::move(name), parent);
        object.SetPosition(position);
        object.Add<BoxCollider>(size);
        return object;
    }
    static Body& Falling(std::string name, Vec2 position, SceneObject* parent = nullptr) {
        Body& body = Fixed(std::move(name), position, {2, 2}, parent).Add<Body>();
        body.SetConstraints(Constraints::Rotation);
        return body;
    }
    static Body& Weightless(std::string name, Vec2 position, SceneObject* parent = nullptr) {
        Body& body = Falling(std::move(name), position, parent);
        body.SetGravityScale(0);
        return body;
    }
    static Vec2 Where(const Body& body) { return body.Object().WorldPosition(); }

    std::string Found() const {
        std::string names;
        for (const Collider* collider : mFound) names += collider->Object().Name();
        return names;
    }
    // With the radius left at 0 it asks about a single point; only colliders on the default layer
    // count.
    std::string Around(Vec2 center, float radius = 0) {
        Physics::Get().OverlapCircle(center, radius, kDefaultLayer, mFound);
        return Found();
    }

    std::vector<Collider*> mFound;
};

TEST_F(PhysicsTest, ABodyFallsOntoAFixedColliderAndRests) {
    Fixed("floor", {0, -1}, {20, 2});
    const Body& body = Falling("a", {0, 11});
    // After 0.5 s the speed is 20 * 0.5 = 10 and the fall 20 * 0.25 / 2 = 2.5, from 11 to 8.5. The
    // box is 2 high, so on a floor whose top is 0 it rests at 1.
    TickFor(0.5f);
    EXPECT_NEAR(body.Velocity().y, -10, 0.01f);
    EXPECT_NEAR(Where(body).y, 8.5f, 0.1f);
    EXPECT_FALSE(body.IsResting());

    ASSERT_TRUE(TickUntil([&] { return body.IsResting(); }));
    EXPECT_NEAR(Where(body).y, 1, 0.05f);
}

TEST_F(PhysicsTest, FollowsGameTime) {
    Body& body = Weightless("a", {});
    body.SetVelocity({6, 0});
    for (const float scale : {0.0f, 2.0f}) {
        Clock::Get().SetTimeScale(scale);
        // Ten ticks at 6 units a second cover one unit at scale 1, so the distance equals the
        // scale.
        Tick(10);
        EXPECT_NEAR(Where(body).x, scale, 0.001f);
    }
}

TEST_F(PhysicsTest, AForceLastsOneWholeStep) {
    Body& body = Weightless("a", {});
    body.SetMass(0.05f);
    body.AddForce({3, 0});
    // Five ticks pass, but the force acts in one: 3 / 0.05 / 60 makes a speed of 1. It has to last
    // through both substeps of that tick.
    Tick(5);
    EXPECT_NEAR(body.Velocity().x, 3 / 0.05f * kTickSeconds, 0.001f);
}

TEST_F(PhysicsTest, TurnsInDegreesUnlessConstrained) {
    Body& body = Weightless("a", {});
    body.SetAngularVelocity(90);
    TickFor(0.5f);
    EXPECT_EQ(body.Object().Rotation(), 0);
    body.SetConstraints(Constraints::None);
    body.SetAngularVelocity(90);
    TickFor(0.5f);
    EXPECT_NEAR(body.Object().Rotation(), 45, 0.01f);
}

TEST_F(PhysicsTest, WaysToStopABody) {
    const struct {
        const char* name;
        void (*stop)(Body&, bool);
        const char* found;
        // Also the units travelled in the second after release: freezing and leaving the
        // simulation keep the speed, the other two lose it.
        float speedAfterwards;
    } cases[] = {
        {"frozen", [](Body& body, bool on) { body.SetFrozen(on); }, "a", 3},
        {"not simulated", [](Body& body, bool on) { body.SetSimulated(!on); }, "", 3},
        {"held", [](Body& body, bool on) { body.SetConstraints(on ? Constraints::All : Constraints::Rotation); }, "a",
         0},
        {"deactivated", [](Body& body, bool on) { body.Object().SetActive(!on); }, "", 0},
    };
    // The second round adds another body that keeps falling, so stopping must work in an idle
    // world and in a busy one.
    for (const bool alone : {true, false}) {
        if (!alone) Falling("keeps the world going", {100, 0});
        for (const auto& each : cases) {
            SCOPED_TRACE(each.name);
            Body& body = Weightless("a", {});
            body.SetVelocity({3, 0});
            Tick();
            const Vec2 stopped = Where(body);
            each.stop(body, true);
            EXPECT_EQ(Around(stopped), each.found);
            Tick(10);
            EXPECT_EQ(Where(body), stopped);
            EXPECT_EQ(Around(stopped), each.found);

            each.stop(body, false);
            EXPECT_EQ(Around(stopped), "a");
            Tick(60);
            EXPECT_NEAR(Where(body).x - stopped.x, each.speedAfterwards, 0.001f);
            body.Object().Destroy();
        }
    }
}

TEST_F(PhysicsTest, ASleepingBodyFallsWhenItsSupportGoes) {
    const std::pair<const char*, void (*)(Body&)> cases[] = {
        {"destroyed", [](Body& support) { support.Object().Destroy(); }},
        {"moved", [](Body& support) { support.Object().SetPosition({50, 0}); }},
        {"collider off", [](Body& support) { support.Object().Get<Collider>().SetEnabled(false); }},
        {"not simulated", [](Body& support) { support.SetSimulated(false); }},
        {"let go", [](Body& support) { support.SetConstraints(Constraints::Rotation); }},
    };
    for (const auto& [name, takeAway] : cases) {
        SceneObject& scene = SceneObject::Create("scene");
        Body& support = Falling("support", {}, &scene);
        support.SetConstraints(Constraints::All);
        const Body& body = Falling("a", {0, 2}, &scene);
        // Two seconds let the body settle and fall asleep; each way of taking the support away
        // must wake it. Half a second of free fall is 2.5 units, from 2 to -0.5.
        TickFor(2);
        EXPECT_NEAR(Where(body).y, 2, 0.05f) << name;
        takeAway(support);
        TickFor(0.5f);
        EXPECT_LT(Where(body).y, 0) << name;
        scene.Destroy();
    }
}

TEST_F(PhysicsTest, QueriesSeeEachChangeOfTheSameFrame) {
    SceneObject& parent = SceneObject::Create("parent");
    // One collider without a body and one with. No Tick runs here, so queries can't rely on a step
    // to bring them up to date.
    for (SceneObject* object : {&Fixed("a", {}, {2, 2}, &parent), &Falling("a", {10, 0}, &parent).Object()}) {
        object->SetPosition({0, 10});
        EXPECT_EQ(Around({0, 10}), "a");
        parent.SetPosition({0, 10});
        EXPECT_EQ(Around({0, 10}), "");
        EXPECT_EQ(Around({0, 20}), "a");
        object->SetScale(3);
        EXPECT_EQ(Around({2.5f, 20}), "a");
        // A height of 0 leaves no shape, so not even a radius of 5 finds it, and the next scale
        // must bring it back.
        object->SetScale({3, 0});
        EXPECT_EQ(Around({0, 20}, 5), "");
        object->SetScale(1);
        object->SetLayer(kOtherLayer);
        EXPECT_EQ(Around({0, 20}), "");
        object->SetLayer(kDefaultLayer);
        EXPECT_EQ(Around({0, 20}), "a");
        object->Destroy();
        EXPECT_EQ(Around({0, 20}), "");
        parent.SetPosition({});
    }
}

TEST_F(PhysicsTest, QueriesTestTheTrueShapes) {
    SceneObject& circle = SceneObject::Create("c");
    circle.SetScale(4);
    // Scaled by 4 the radius is 2 and the centre x = 4. The point (5.7, 1.7) lies within the
    // circle's bounding square but 2.4 from its centre.
    circle.Add<CircleCollider>(0.5f).SetOffset({1, 0});
    SceneObject& triangle = SceneObject::Create("t");
    // Mirrored, the corners are (0, 0), (-4, 0) and (0, 4); from (-3, 3) to the slanted side it is
    // 1.41, between the two radii asked about.
    triangle.SetScale({-1, 1});
    triangle.Add<PolygonCollider>(std::vector<Vec2>{{0, 0}, {4, 0}, {0, 4}});

    EXPECT_EQ(Around({5.9f, 0}), "c");
    EXPECT_EQ(Around({5.7f, 1.7f}), "");
    EXPECT_EQ(Around({-1, 1}), "t");
    EXPECT_EQ(Around({-3, 3}, 1.3f), "");
    EXPECT_EQ(Around({-3, 3}, 1.5f), "t");
    Physics::Get().OverlapBox({{-1, 1.5f}, {2.5f, 9}}, LayerMask::All(), mFound);
    EXPECT_EQ(Found(), "t");
    // The near corner of the box before was 2.12 from the circle's centre; this one's is 1.80,
    // within the radius of 2.
    Physics::Get().OverlapBox({{-1, 1.5f}, {3, 9}}, LayerMask::All(), mFound);
    EXPECT_EQ(Found(), "ct");
}

TEST_F(PhysicsTest, AScreenPointIsLookedUpThroughItsCamera) {
    const Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.Object().SetPosition({30, 0});
    Fixed("a", {30, 0.5f}, {0.2f, 0.2f});
    Fixed("b", {30, -0.5f}, {0.2f, 0.2f});
    // Screen heights count from the bottom, so 1440 lies above the middle and meets the upper box.
    Physics::Get().OverlapScreenPoint(camera, {540, 1440}, kDefaultLayer, mFound);
    EXPECT_EQ(Found(), "a");
}

TEST_F(PhysicsTest, QueriesAnswerOldestFirstAndAllocateNothing) {
    std::vector<SceneObject*> objects;
    for (const float x : {9.0f, -3.0f, 6.0f, -9.0f, 0.0f}) {
        objects.push_back(&Weightless(std::to_string(objects.size()), {x, 0}).Object());
    }
    EXPECT_EQ(Around({}, 10), "01234");
    // Deactivating object 0 makes it the newest when it returns, whereas object 1 keeps its place
    // when just its collider is switched.
    for (const bool on : {false, true}) {
        objects[0]->SetActive(on);
        objects[1]->Get<Collider>().SetEnabled(on);
    }
    EXPECT_EQ(Around({}, 10), "12340");

    Tick();
    const size_t before = AllocationCount();
    Tick();
    Physics::Get().OverlapCircle({}, 10, kDefaultLayer, mFound);
    EXPECT_EQ(AllocationCount(), before);
}

TEST_F(PhysicsTest, ACollidersBodyIsTheNearestAbove) {
    SceneObject& carrier = SceneObject::Create("carrier");
    Body& rider = Weightless("r", {0, 10}, &carrier); // Older than the body above it, so it is moved first.
    Fixed("p", {0, 5}, {2, 2}, &carrier);
    // The collider p has no body of its own and follows this one; the rider has one and isn't
    // carried along, though it is a child.
    Body& body = carrier.Add<Body>();
    body.SetGravityScale(0);
    body.SetVelocity({10, 0});
    rider.SetVelocity({-4, 0});
    TickFor(1);
    EXPECT_EQ(Around({10, 5}), "p");
    EXPECT_EQ(Around({-4, 10}), "r");
    EXPECT_NEAR(Where(rider).x, -4, 0.001f);

    body.Destroy();
    TickFor(1);
    EXPECT_EQ(Around({10, 5}), "p");
}

TEST_F(PhysicsTest, AListenerMayDestroyWhatItMeets) {
    SceneObject& gate = Fixed("gate", {}, {20, 2});
    gate.Get<Collider>().SetSensor(true);
    std::string heard;
    gate.Add<Doorbell>().ring = [&](Collider& own, Collider& other) {
        heard += own.Object().Name() + " meets " + other.Object().Name();
        // Both twins reach the gate in the same step. This destroys them both, so the second
        // contact must no longer be reported, and the next line makes a body while contacts are
        // still being handed out.
        other.Object().Parent()->Destroy();
        Falling("new", {100, 0});
    };
    SceneObject& twins = SceneObject::Create("twins");
    for (const float x : {-3.0f, 3.0f}) {
        Falling("twin", {x, 4}, &twins).Object().Add<Doorbell>().ring = [](Collider&, Collider&) {};
    }
    TickFor(1);
    EXPECT_EQ(heard, "gate meets twin");
}

TEST_F(PhysicsTest, ASensorThatAppearsOverASleepingBodyIsNoticedOnce) {
    Body& body = Weightless("a", {});
    Fixed("part", {5, 0}, {2, 2}, &body.Object());
    std::string heard;
    // The listener on the body's object also hears for the colliders of its children, here part.
    body.Object().Add<Doorbell>().ring = [&](Collider& own, Collider&) { heard += own.Object().Name(); };
    TickFor(2);
    // The body has had time to fall asleep; the sensor must neither push it nor go unnoticed.
    Fixed("gate", {5.5f, 0}).Get<Collider>().SetSensor(true);
    TickFor(1);
    EXPECT_EQ(heard, "part");
    EXPECT_EQ(Where(body), Vec2{});
}

TEST_F(PhysicsTest, RunningBodiesGoOnInANewWorld) {
    Fixed("f", {0, -10});
    Body& body = Weightless("a", {});
    body.SetVelocity({1, 0});
    TickFor(1);
    // The speed stays 1 unit a second although a metre shrinks from 2 units to 0.5, and the
    // colliders keep their order.
    Physics::Get().BeginWorld({.unitsPerMeter = 0.5f});
    TickFor(1);
    EXPECT_NEAR(Where(body).x, 2, 0.001f);
    EXPECT_EQ(Around({}, 20), "fa");
}

} // namespace
} // namespace engine
