/*
 * Checks how particles are born, move, change and die, by counting them or by looking for their
 * dots on the screen. AddSystem sets up a system completely before it joins the scene, and the
 * tests then pass time with Tick or TickFor. Several tests rely on settings they leave at their
 * defaults, so a changed default can alter their numbers.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "support/Allocations.h"
#include "unit/engine/render/DrawingTest.h"

namespace engine {
namespace {

class RenderParticles : public DrawingTest {
protected:
    /// Red dots of 4 x 4 pixels.
    ParticleSystem& AddSystem(ParticleSettings settings, SceneObject* parent = nullptr) {
        settings.sprites = {SpriteOf(Image::Filled(4, 4, {255, 255, 255, 255}))};
        // Built outside the scene, so that the system has its settings and colour by the time it
        // joins and starts.
        std::unique_ptr<SceneObject> object = SceneObject::MakeDetached("particles");
        auto& system = object->Add<ParticleSystem>();
        // Assigns only the settings part of the system and leaves the rest of its state alone.
        static_cast<ParticleSettings&>(system) = std::move(settings);
        system.SetColor(kRed);
        SceneObject::Adopt(std::move(object), parent ? parent : &mStage);
        return system;
    }
};

TEST_F(RenderParticles, FlyAsSpeedGravityAndDragSay) {
    // Places after one second at speed 20. Gravity 60 alone falls 60 / 2 = 30. Drag 2 shortens the
    // way to 20 * (1 - e^-2) / 2, about 8.6, and the fall to 30 * (1 - 0.43), about 17.
    const std::tuple<float, float, int, int> gravityDragAndPlace[] = {
        {0, 0, 20, 0}, {60, 0, 20, -30}, {0, 2, 8, 0}, {60, 2, 8, -17}};
    for (const auto [gravity, drag, x, y] : gravityDragAndPlace) {
        ParticleSystem& system = AddSystem({.burst = 1,
                                            .direction = 0,
                                            .spread = 0,
                                            .speed = {20, 20},
                                            .gravity = gravity,
                                            .drag = drag,
                                            .life = {2, 2}});
        Tick(61);
        EXPECT_EQ(Seen(x, y), "ff0000") << gravity << " " << drag;
        system.Object().Destroy();
    }
}

TEST_F(RenderParticles, AreBornWhereTheObjectIsPutAndFollowItOnlyInLocalSpace) {
    for (const ParticleSpace space : {ParticleSpace::World, ParticleSpace::Local}) {
        SceneObject& object = AddSystem({.burst = 1, .space = space}).Object();
        // Moved after it joined but before the first tick, so the birth must use the place of that
        // tick.
        object.SetPosition({0, 10});
        Tick();
        object.SetPosition({0, 30});
        EXPECT_EQ(Seen(0, space == ParticleSpace::World ? 10 : 30), "ff0000");
        object.Destroy();
    }
}

TEST_F(RenderParticles, ChangeOverTheirLife) {
    ParticleSystem& system =
        AddSystem({.burst = 1, .sizeOverLife = *Curve::Parse("0:1 0.5:4"), .colorOverLife = {kRed, kBlue, kGreen}});
    // The red from AddSystem would multiply the blue of mid-life to black.
    system.SetColor(kWhite);
    Tick();
    EXPECT_EQ(Seen(), "ff0000");
    EXPECT_EQ(Seen(6, 6), "000000");
    Tick(30);
    // Four times the size makes the dot 16 pixels wide, reaching 8 from its middle, and the second
    // of three colours falls at half the life.
    EXPECT_EQ(Seen(6, 6), "0000ff");
}

TEST_F(RenderParticles, LiveOnAfterStopUntilTheLastSubsystemIsDone) {
    ParticleSystem& parent = AddSystem({.rate = 30, .loop = true, .life = {0.5f, 0.5f}});
    ParticleSystem& child = AddSystem({.burst = 3, .loop = true, .life = {2, 2}}, &parent.Object());
    TickFor(1.5f);
    // 30 a second living half a second each keep about 15 alive. The child's 6 are two bursts of
    // 3, none of them old enough to die.
    EXPECT_NEAR(parent.ParticleCount(), 15, 1);
    EXPECT_EQ(child.ParticleCount(), 6);

    parent.Stop();
    // Longer than the parent's particles live and shorter than the child's, so only the question
    // that includes subsystems still finds life.
    TickFor(1);
    EXPECT_FALSE(parent.IsAlive(Subsystems::Skip));
    EXPECT_TRUE(parent.IsAlive());
    TickFor(1);
    EXPECT_FALSE(parent.IsAlive());

    parent.Play(Subsystems::Skip);
    TickFor(0.2f);
    EXPECT_GT(parent.ParticleCount(), 0);
    EXPECT_FALSE(child.IsAlive());
}

TEST_F(RenderParticles, ABurstIsOverWithItsLastParticle) {
    // At 0.4 s the delay holds everything back, at 0.55 s the limit has cut 1000 to 20 and none
    // has lived its 0.1 s, and by 0.75 s even a life of 0.2 s is over.
    ParticleSystem& system = AddSystem({.burst = 1000, .delay = 0.5f, .limit = 20, .life = {0.1f, 0.2f}});
    TickFor(0.4f);
    EXPECT_EQ(system.ParticleCount(), 0);
    EXPECT_TRUE(system.IsAlive());
    TickFor(0.15f);
    EXPECT_EQ(system.ParticleCount(), 20);
    TickFor(0.2f);
    EXPECT_FALSE(system.IsAlive());
}

TEST_F(RenderParticles, BeginAnewWhenActivatedAgain) {
    ParticleSystem& system = AddSystem({.burst = 5});
    Tick();
    system.Object().SetActive(false);
    system.Object().SetActive(true);
    Tick();
    // Ten would mean that the old particles had outlived the switch.
    EXPECT_EQ(system.ParticleCount(), 5);
}

TEST_F(RenderParticles, OnlyThoseInRealTimeAgeDuringAPause) {
    const ParticleSystem& game = AddSystem({.burst = 1});
    const ParticleSystem& real = AddSystem({.burst = 1, .realTime = true});
    Clock::Get().SetTimeScale(0);
    TickFor(2);
    EXPECT_TRUE(game.IsAlive());
    EXPECT_FALSE(real.IsAlive());
}

TEST_F(RenderParticles, NeitherAllocateNorTouchTheRulesChance) {
    // A copy, not a reference: it steps on by itself, and both give the same next number only if
    // the particles drew none from the original.
    Random rules = Chance::Get().Rules();
    AddSystem({.burst = 10, .rate = 100, .duration = 0.3f, .loop = true, .speed = {1, 9}, .life = {0.1f, 1}});
    Tick(2);
    // Counted only after two ticks, so that what is set up at the start does not matter.
    const size_t before = AllocationCount();
    TickFor(5);
    EXPECT_EQ(AllocationCount(), before);
    EXPECT_EQ(Chance::Get().Rules().Next(), rules.Next());
}

} // namespace
} // namespace engine
