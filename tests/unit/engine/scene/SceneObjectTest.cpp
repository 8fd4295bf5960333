/*
 * Checks the life of scene objects: the order of their hooks, destruction, parents, searches,
 * messages and the change of scenes. Each Witness writes its hooks to the shared gStory, and a
 * test compares that text after TakeStory has emptied it. To act in the middle of a hook, a test
 * puts a function into the witness's map under the hook's name. It must be there before the hook
 * comes, so tests that need "created" or "on" start from MakeInactive.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Describe.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "support/EngineTest.h"

#include <map>

namespace engine {
namespace {

std::string gStory;

/// Tells each hook as "name.hook", and then does what the test has put under that hook's name.
class Witness : public Component {
    COMPONENT(Witness, Component);

    // Counted before Tell, so an action put under "created" can't change the number.
    void OnCreated() override {
        companyAtCreation = World::Get().FindAll<Witness>(Inactive::Skip).size();
        Tell("created");
    }
    void OnActivated() override { Tell("on"); }
    void OnFirstFrame() override { Tell("first"); }
    void FixedUpdate() override { Tell("fixed"); }
    void Update() override { Tell("update"); }
    void LateUpdate() override { Tell("late"); }
    void OnDeactivated() override { Tell("off"); }
    void OnDestroyed() override { Tell("destroyed"); }

    void Tell(const std::string& word) {
        gStory += fmt::format("{}.{} ", Object().Name(), word);
        // The action is taken out of the map before it runs, so it runs once, even if it brings on
        // the same hook again.
        if (const auto action = std::exchange(at[word], nullptr)) action();
    }

    std::map<std::string, std::function<void()>> at;
    size_t companyAtCreation = 0;
};

DESCRIBE(Witness) {
    // Lets Broadcast reach Tell by its name.
    OPERATION(Tell);
}

class SceneObjectTest : public EngineTest {
protected:
    // gStory outlives each test, so what the last one left has to go.
    SceneObjectTest() { gStory.clear(); }

    static std::string TakeStory() { return std::exchange(gStory, ""); }
    static Witness& Make(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent).Add<Witness>();
    }
    /// Its hooks have not run yet.
    static Witness& MakeInactive(const char* name) {
        SceneObject& object = SceneObject::Create(name);
        // Has to come before Add: on an active object the component would be created and activated
        // at once.
        object.SetActive(false);
        return object.Add<Witness>();
    }
};

TEST_F(SceneObjectTest, HooksComeInOrderAndOnlyOnChange) {
    SceneObject& a = MakeInactive("a").Object();
    Make("b", &a);
    Tick();
    EXPECT_EQ(TakeStory(), "");
    a.SetActive(true);
    a.SetActive(true);
    // The second SetActive(true) adds nothing. Both objects are created before either is
    // activated, the parent first.
    EXPECT_EQ(TakeStory(), "a.created b.created a.on b.on ");
    a.SetActive(false);
    Tick();
    EXPECT_EQ(TakeStory(), "a.off b.off ");
    a.SetActive(true);
    Tick();
    // Created does not come again, but the first frame does come now, as no Tick has run while the
    // two were active. Each kind of hook goes through all objects before the next kind begins.
    EXPECT_EQ(TakeStory(), "a.on b.on a.first b.first a.fixed b.fixed a.update b.update a.late b.late ");
}

TEST_F(SceneObjectTest, WhatAHookDoesToItsOwnObjectCountsAtOnce) {
    // An object that goes off in "created" gets neither "on" nor "off", since "off" answers an
    // earlier "on". Two Ticks show that nothing follows later. What remains of earlier cases is
    // inactive, disabled or without its Witness, so it adds nothing to the story.
    const struct {
        const char* hook;
        void (*action)(SceneObject&);
        const char* story;
    } cases[] = {
        {"created", [](SceneObject& a) { a.SetActive(false); }, "a.created "},
        {"created", [](SceneObject& a) { a.Destroy(); }, "a.created a.destroyed "},
        {"on", [](SceneObject& a) { a.SetActive(false); }, "a.created a.on a.off "},
        {"first", [](SceneObject& a) { a.Get<Witness>().SetEnabled(false); }, "a.created a.on a.first a.off "},
        {"fixed", [](SceneObject& a) { a.Get<Witness>().Destroy(); },
         "a.created a.on a.first a.fixed a.off a.destroyed "},
    };
    for (const auto& [hook, action, story] : cases) {
        Witness& a = MakeInactive("a");
        a.at[hook] = [&] { action(a.Object()); };
        a.Object().SetActive(true);
        Tick(2);
        EXPECT_EQ(TakeStory(), story) << hook;
    }
}

TEST_F(SceneObjectTest, WhoeverIsSwitchedOnInAnUpdateHasItsFirstFrameBeforeAnyOtherHook) {
    Witness& late = MakeInactive("b");
    Make("a").at["update"] = [&] { late.Object().SetActive(true); };
    Tick();
    // b gets no update in this frame, but it does get its late one, and its first frame comes
    // before that.
    EXPECT_TRUE(TakeStory().ends_with("a.update b.created b.on b.first a.late b.late "));
}

TEST_F(SceneObjectTest, TheDestroyedTestAsGoneAtOnceAndHearOfItOnceAtTheEnd) {
    SceneObject& a = Make("a").Object();
    Witness& b = Make("b", &a);
    const Ref<Witness> ref = b;
    const Link<Witness> link = b;
    bool linkHeld = false;
    // While the destroyed hooks run, a link leads to its target again, even to b, whose own hook
    // has already run; a Ref does not.
    a.Get<Witness>().at["destroyed"] = [&] { linkHeld = link && !ref; };
    // c is destroyed while the others hear of their end. It goes off at once and still gets its
    // destroyed hook in the same round, after a.
    b.at["destroyed"] = [other = &Make("c").Object()] { other->Destroy(); };
    TakeStory();

    b.Object().Destroy();
    a.Destroy();
    EXPECT_FALSE(ref || link || Ref<SceneObject>(a) || World::Get().FindRoot("a"));
    EXPECT_EQ(TakeStory(), "b.off a.off ");
    Tick();
    EXPECT_TRUE(TakeStory().ends_with("c.late b.destroyed c.off a.destroyed c.destroyed "));
    EXPECT_TRUE(linkHeld);
    EXPECT_FALSE(link);
}

TEST_F(SceneObjectTest, AChildThatIsRescuedWhileItsParentGoesLivesOn) {
    Witness& parent = Make("parent");
    const Ref<SceneObject> child = Make("child", &parent.Object()).Object();
    // The parent's "off" comes while it is being destroyed, early enough for a child that leaves
    // now to escape.
    parent.at["off"] = [&] { child->SetParent(nullptr, Placement::KeepWorld); };
    parent.Object().Destroy();
    Tick();
    ASSERT_TRUE(child);
    EXPECT_TRUE(child->Get<Witness>().IsRunning());
}

TEST_F(SceneObjectTest, GoingBackToAPoolEndsRefsButNotLinks) {
    SceneObject& a = SceneObject::Create("a");
    Witness& b = Make("b", &a);
    const Ref<Witness> ref = b;
    const Link<Witness> link = b;
    a.EndLife();
    // Back in use, the object is alive for the Link and for a new Ref, but the Ref from its former
    // life stays empty.
    a.SetActive(true);
    EXPECT_FALSE(ref);
    EXPECT_TRUE(link && Ref<Witness>(b));

    a.Destroy();
    Tick();
    // With newcomers in the old places, a Link that looked at the place alone would come to life
    // again with a stranger.
    for (int i = 0; i < 4; ++i) Make("newcomer"); // They take the freed places.
    EXPECT_FALSE(link);
}

TEST_F(SceneObjectTest, ANewParentResetsOrKeepsThePlace) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetPosition({10, 0});
    parent.SetRotation(90);
    parent.SetScale(2);
    const std::pair<Placement, Vec2> cases[] = {
        {Placement::Reset, {10, 0}}, {Placement::KeepWorld, {3, 4}}, {Placement::KeepLocal, {2, 6}}};
    for (const auto& [placement, expected] : cases) {
        SceneObject& child = SceneObject::Create("child");
        const SceneObject& grandchild = SceneObject::Create("grandchild", &child);
        child.SetPosition({3, 4});
        // Asked before the move too, so that a world position remembered from here would show up
        // as stale below.
        EXPECT_EQ(grandchild.WorldPosition(), (Vec2{3, 4}));
        child.SetParent(&parent, placement);
        EXPECT_NEAR(Distance(grandchild.WorldPosition(), expected), 0, 1e-4);
        EXPECT_EQ(child.WorldScale().x, placement == Placement::KeepWorld ? 1 : 2);
    }
}

TEST_F(SceneObjectTest, SearchesTakeChildrenFirstAndTheInactiveOnlyWhenAsked) {
    SceneObject& root = SceneObject::Create("root");
    SceneObject& a = SceneObject::Create("a", &root);
    Witness& deep = Make("x", &a);
    Witness& near = Make("x", &root);
    a.SetActive(false);

    // By name, the direct child wins over the deeper one that comes earlier in the tree, and a
    // path also leads through an inactive object. FindBelow instead goes down into "a" first, so
    // it finds the deep one unless it skips the inactive.
    EXPECT_EQ(root.FindChild("x", Depth::Descendants), &near.Object());
    EXPECT_EQ(root.FindChild("a/x", Depth::Children), &deep.Object());
    EXPECT_EQ(root.FindBelow<Witness>(Inactive::Include), &deep);
    EXPECT_EQ(root.FindBelow<Witness>(Inactive::Skip), &near);
    EXPECT_EQ(deep.Object().FindAbove<Witness>(Inactive::Skip), nullptr);
    near.Object().Destroy();
    EXPECT_EQ(root.FindChild("x", Depth::Descendants), &deep.Object());
    EXPECT_EQ(root.FindChild("x", Depth::Children), nullptr);
}

TEST_F(SceneObjectTest, ABroadcastReachesAllThatIsActiveAlsoWhenAReceiverMovesAway) {
    SceneObject& root = Make("root").Object();
    Witness& mover = Make("mover", &root);
    Make("next", &root);
    Make("asleep", &root).Object().SetActive(false);
    // Leaves the root in the middle of the broadcast; "next", which comes after it, must not be
    // missed.
    mover.at["hello"] = [&] { mover.Object().SetParent(nullptr, Placement::KeepWorld); };
    TakeStory();

    EXPECT_FALSE(root.Send("Unknown"));
    root.Broadcast("Tell", "hello");
    EXPECT_EQ(TakeStory(), "root.hello mover.hello next.hello ");
}

TEST_F(SceneObjectTest, ASingleSceneReplacesAllButTheKeptAndIsWholeBeforeItsFirstHook) {
    AddContent("templates/scenes/yard.prefab", "<Object><Witness name='a'/><Witness name='b'/></Object>");
    // Disabled, it tells nothing during the Ticks of loading, but still tells of its end.
    Make("old").SetEnabled(false);
    SceneObject::Create("kept").KeepAcrossScenes();
    TakeStory();
    const auto done = [](bool loaded) { gStory += loaded ? "done " : "failed "; };
    Scenes::Get().Load("yarn", Scenes::Mode::Single, done);
    Scenes::Get().Load("yard", Scenes::Mode::Single, done);
    ASSERT_TRUE(TickUntil([] { return !Scenes::Get().IsLoading(); }));

    // The failed load leaves the old scene standing; it goes when the second one succeeds. "done"
    // comes after the new objects are on.
    EXPECT_EQ(TakeStory(), "failed old.destroyed a.created b.created a.on b.on done ");
    EXPECT_NE(TakeProblems().find("Did you mean \"scenes/yard\"?"), std::string::npos);
    // a was created first and already counted b, so all objects were there before any hook.
    EXPECT_EQ(World::Get().FindRoot("a")->Get<Witness>().companyAtCreation, 2u);
    EXPECT_TRUE(World::Get().FindRoot("kept"));

    Scenes::Get().Load("yard", Scenes::Mode::Additive);
    Tick(2);
    // The outer Object of the file does not become a root, but its children do: "kept" and twice a
    // and b.
    EXPECT_EQ(World::Get().Roots().Count(), 5);
}

} // namespace
} // namespace engine
