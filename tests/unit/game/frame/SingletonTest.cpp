/*
 * Checks the life of the two kinds of singleton, a plain object and a scene component, from first
 * use to the end of the engine. Instance() makes what is not there yet, while IsInstance() merely
 * asks. Destructors and end callbacks write into a global text, which reveals the order of the
 * endings. The later tests cover objects placed in a scene and delayed actions.
 */
#include "engine/core/Describe.h"
#include "game/frame/MonoSingleton.h"
#include "support/EngineTest.h"

namespace game {
namespace {

// It must outlive the engine, since the endings are written while that is torn down.
std::string gEndings;

struct Pantry : Singleton<Pantry> {
    ~Pantry() override;
    int jars = 0;
};

class Cook : public MonoSingleton<Cook> {
    COMPONENT(Cook, Component);

public:
    void OnCreated() override {
        // The instance must be registered before this callback runs, or asking for it here would
        // not find this object.
        foundItself = Instance() == this;
        ++Pantry::Instance()->jars;
    }
    void OnDestroyed() override { gEndings += Pantry::Instance() ? "cook with pantry, " : "cook alone, "; }

    bool foundItself = false;
};
DESCRIBE(Cook) {}

class Visitor : public MonoSingleton<Visitor> {
    COMPONENT(Visitor, Component);

public:
    // True ties the object to its scene. Cook keeps the default and survives a scene change.
    bool IsDestroy() const override { return true; }
};
DESCRIBE(Visitor) {}

Pantry::~Pantry() {
    // During the teardown Instance() must give null and not make a new manager.
    const bool alone = !Cook::IsInstance() && !Cook::Instance() && !Visitor::Instance();
    gEndings += alone ? "pantry alone" : "pantry with others";
}

TEST(SingletonLife, ManagersEndNewestFirstAndTheNextEngineBeginsWithNone) {
    // The second run shows that nothing of the first engine is left over.
    for (int run = 0; run < 2; ++run) {
        gEndings.clear();
        {
            const Engine engine;
            EXPECT_FALSE(Cook::IsInstance() || Pantry::IsInstance());
            EXPECT_TRUE(Cook::Instance()->foundItself);
            // One jar means that the Cook was created once.
            EXPECT_EQ(Pantry::Instance()->jars, 1);
        }
        EXPECT_EQ(gEndings, "cook with pantry, pantry alone");
        // Without an engine there is nothing to make an instance in, so both are null.
        EXPECT_FALSE(Cook::Instance() || Pantry::Instance());
    }
}

using MonoSingletonTest = EngineTest;

TEST_F(MonoSingletonTest, IsMadeOnAnObjectOfItsOwnThatOutlastsScenes) {
    EXPECT_EQ(Cook::Instance()->Object().Name(), "_Cook");
    EXPECT_TRUE(Cook::Instance()->Object().SurvivesSceneChange());
    EXPECT_EQ(World::Get().Roots().Count(), 1);
}

TEST_F(MonoSingletonTest, OneThatDiesWithItsSceneIsFoundThereAndLaterMadeAnew) {
    Visitor& placed = SceneObject::Create("hall").Add<Visitor>();
    // The placed component is adopted, and no second one is made.
    EXPECT_EQ(Visitor::Instance(), &placed);
    EXPECT_FALSE(placed.Object().SurvivesSceneChange());

    placed.Object().Destroy();
    // IsInstance() still says yes right after the destruction, but Instance() then gives a new
    // object with a name of its own.
    EXPECT_TRUE(Visitor::IsInstance());
    EXPECT_EQ(Visitor::Instance()->Object().Name(), "_Visitor");
}

TEST_F(MonoSingletonTest, DelayedActionsFollowTheirOwnClocks) {
    std::string calls;
    Cook& cook = *Cook::Instance();
    // Game time stands still now, so only real time and frames can bring an action due.
    Clock::Get().SetTimeScale(0);
    cook.DelayAction(0.5f, [&] { calls += "game "; });
    cook.RealTimeDelayAction(0.5f, [&] { calls += "real "; });
    cook.DelayAction(EndOfFrame(), [&] { calls += "frame "; });
    // A delay of zero runs inside the call itself. The null actions below must be accepted without
    // effect.
    cook.DelayAction(0, [&] { calls += "now "; });
    cook.DelayAction(0, nullptr);
    cook.DelayAction(0.1f, nullptr);
    EXPECT_EQ(calls, "now ");
    TickFor(1);
    EXPECT_EQ(calls, "now frame real ");
    // The stopped second did not count for the game delay, which has its whole 0.5 seconds still
    // to go.
    Clock::Get().SetTimeScale(1);
    TickFor(1);
    EXPECT_EQ(calls, "now frame real game ");
}

} // namespace
} // namespace game
