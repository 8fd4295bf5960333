/*
 * Checks how a template's XML becomes a tree of objects with components, links and calls. Make
 * parses a text and instantiates it, and Part then picks objects from the result by path. Knob and
 * Dresser are wired to each other in both directions: a knob binds itself into a member of the
 * dresser, and its call goes up to the dresser's Pull. Larger tests add templates under
 * templates/, so that one can use, change or replace parts of another. Mistakes don't stop a test
 * but are collected as problems, which TakeProblems returns as text.
 */
#include "engine/scene/Prefab.h"

#include "engine/core/Describe.h"
#include "engine/scene/Call.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class Knob : public Component {
    COMPONENT(Knob, Component);

    // Keeps the position at the time of the hook. The optional stays empty if the hook has not
    // run, which a plain Vec2 could not tell from a position of 0,0.
    void OnCreated() override { createdAt = Object().Position(); }

    int turns = 0;
    std::string words;
    Link<SceneObject> mark;
    Call call;
    std::optional<Vec2> createdAt;
};

DESCRIBE(Knob) {
    FIELD(turns);
    FIELD(words);
    // May stay empty. A link without Optional, such as Drawer's knob, is reported when nothing is
    // bound to it.
    FIELD(mark).Optional();
    FIELD(call);
}

class BrassKnob : public Knob {
    COMPONENT(BrassKnob, Knob);
};

// Adds no fields of its own; turns and words are still set on it through Knob's description.
DESCRIBE(BrassKnob) {}

// Described like a component but not one, so it can be a member of Dresser while an element
// <Drawer/> is refused.
struct Drawer {
    float width = 0;
    Link<Knob> knob;
    std::vector<Call> calls;
    DESCRIBED(Drawer);
};

DESCRIBE(Drawer) {
    FIELD(width);
    FIELD(knob);
    FIELD(calls);
}

class Dresser : public Component {
    COMPONENT(Dresser, Component);

    void Pull(int drawer) { pulled.push_back(drawer); }
    // What is added here is reported with the file and line of the Dresser's element in front,
    // hence the small first letter.
    void CheckTemplate(std::vector<std::string>& complaints) const override {
        if (drawers.size() > 3) complaints.emplace_back("it tips over.");
    }

    std::vector<Drawer> drawers;
    std::vector<Link<Knob>> spares;
    // Has no FIELD, so a template can't set it: it holds just what calls to Pull have left, in
    // their order.
    std::vector<int> pulled;
};

DESCRIBE(Dresser) {
    FIELD(drawers);
    FIELD(spares);
    OPERATION(Pull);
}

class PrefabTest : public EngineTest {
protected:
    static SceneObject& Make(std::string_view text, SceneObject* parent = nullptr) {
        return Instantiate(*Prefab::FromText(text), parent);
    }
    // Each step of the path goes to a direct child, so a test also pins down where in the tree a
    // part sits.
    static SceneObject& Part(const SceneObject& root, std::string_view path) {
        SceneObject* part = root.FindChild(path, Depth::Children);
        ASSERT(part);
        return *part;
    }
};

TEST_F(PrefabTest, EachCopyIsWiredToItself) {
    const Asset<Prefab> prefab = Prefab::FromText(R"xml(
        <Dresser name="oak" drawers[1].width="2.5" drawers[0].calls="#oak.Pull(8); #oak.Pull(9)" spares="#top, #low">
          <Knob name="top" bind="drawers[0].knob" call="Pull(1)" mark="#low" pos="3,4" rot="90" scale="2" tag="Pim"/>
          <Object name="low" bind="drawers[1].knob" active="false"><also><Knob words="[a]"/></also></Object>
        </Dresser>)xml");
    // Made first and then left alone, so that a link or call that leads to the wrong copy shows up
    // in its pulled.
    const Dresser& other = *Instantiate<Dresser>(*prefab, nullptr);
    const Dresser& dresser = *Instantiate<Dresser>(*prefab, nullptr);
    SceneObject& top = Part(dresser.Object(), "top");
    SceneObject& low = Part(dresser.Object(), "low");

    EXPECT_EQ(dresser.Object().Name(), "oak");
    EXPECT_EQ(top.ToParent(), Transform::From({3, 4}, 90, {2, 2}));
    EXPECT_EQ(top.Tag(), "Pim");
    EXPECT_FALSE(low.IsActiveSelf());
    EXPECT_EQ(dresser.drawers.at(1).width, 2.5f);
    EXPECT_EQ(dresser.drawers[0].knob.Get(), top.Find<Knob>());
    EXPECT_EQ(dresser.drawers[1].knob->words, "[a]");
    // The name "#low" leads to an object, but the list holds links to knobs, so the link takes the
    // Knob that <also> put there. That low is inactive makes no difference.
    EXPECT_EQ(dresser.spares.at(1).Get(), low.Find<Knob>());
    EXPECT_EQ(top.Get<Knob>().mark.Get(), &low);
    // Pull(1) names no target; it goes to the nearest object above that has such an operation,
    // here the dresser. The second call of drawers[0] adds 9, and the 8 of the first is never
    // pulled.
    top.Get<Knob>().call();
    dresser.drawers[0].calls.at(1)();
    EXPECT_EQ(dresser.pulled, (std::vector{1, 9}));
    EXPECT_TRUE(other.pulled.empty());
}

TEST_F(PrefabTest, ACloneKeepsWhatLeadsOutsideAndIsPreparedBeforeItsHooks) {
    SceneObject& root =
        Make(R"xml(<Dresser><Knob name="row" call="Pull(2)" mark="#dot"><Object name="dot"/></Knob></Dresser>)xml");
    Part(root, "row").Get<Knob>().turns = 7;
    // The clone must show the 7 set at run time, not the template's value. The function given here
    // runs before OnCreated, so createdAt already holds its position. A link into the cloned part
    // moves to the copy's own "dot", while the call's target, outside of it, stays the same
    // Dresser.
    SceneObject& copy = Clone(Part(root, "row"), &root, [](SceneObject& row) { row.SetPosition({0, -90}); });

    const Knob& knob = copy.Get<Knob>();
    EXPECT_EQ(knob.turns, 7);
    EXPECT_EQ(knob.createdAt, (Vec2{0, -90}));
    EXPECT_EQ(knob.mark.Get(), &Part(copy, "dot"));
    EXPECT_EQ(knob.call.target.Get(), root.Find<Dresser>());
}

TEST_F(PrefabTest, AUserChangesAddsAndSatisfies) {
    AddContent("templates/kit/knob.prefab", R"xml(
        <Knob fragment="true" turns="3" words="plain" call="Gone" bind="spares[0]">
          <Object name="plate"><Knob name="screw" pos="1,2" turns="5" mark="#knob" call="Pull(4)"/></Object>
        </Knob>)xml");
    // On its own this template has nobody with Gone or Pull and no spares to bind to. As a
    // fragment it still loads, and leaves these to whoever uses it.
    ASSERT_TRUE(Assets::Get().Load<Prefab>("templates/kit/knob.prefab"));
    SceneObject& root = Make(R"xml(
        <Dresser>
          <BrassKnob name="a" use="kit/knob" words="brass" call="Pull(1)">
            <Object name="screw" turns="6"><Object name="slot"/></Object>
            <Object name="extra"/><Object name="extra"/>
          </BrassKnob>
          <Object use="kit/knob" call="" bind="spares[1]"/>
        </Dresser>)xml");

    // The user's BrassKnob takes the place of the template's Knob instead of joining it, so there
    // is one component, with turns from the template and words from the user. The children are
    // plate and the two extras: a name that the template doesn't know adds a child, even twice.
    const SceneObject& a = Part(root, "a");
    EXPECT_EQ(a.Components().Count(), 1);
    EXPECT_EQ(a.Children().Count(), 3);
    EXPECT_EQ(a.Get<BrassKnob>().turns, 3);
    EXPECT_EQ(a.Get<BrassKnob>().words, "brass");
    // The user named "screw" directly under "a", yet the one inside plate was changed and got the
    // slot. Its mark "#knob" means the template's root, which is now called "a".
    const Knob& screw = Part(a, "plate/screw/slot").Parent()->Get<Knob>();
    EXPECT_EQ(screw.turns, 6);
    EXPECT_EQ(screw.Object().Position(), (Vec2{1, 2}));
    EXPECT_EQ(screw.mark.Get(), &a);
    EXPECT_EQ(screw.call.target.Get(), root.Find<Dresser>());
    EXPECT_EQ(Part(root, "knob/plate/screw").Get<Knob>().turns, 5);
    // The second use has no name and gets that of the file. Its own bind replaces the template's
    // spares[0], which belongs to "a", and its empty call removes Gone.
    EXPECT_EQ(root.Get<Dresser>().spares.at(1).Get(), Part(root, "knob").Find<Knob>());
}

TEST_F(PrefabTest, AChildWithItsOwnUseReplacesTheKnownOneInItsPlace) {
    AddContent("templates/kit/chest.prefab",
               "<Dresser><Knob name='lid' pos='0,9' bind='spares[0]'><Object/></Knob></Dresser>");
    AddContent("templates/kit/brass.prefab", "<BrassKnob turns='2'/>");
    const SceneObject& root = Make("<Object use='kit/chest'><Object name='lid' use='kit/brass'/></Object>");

    // The new lid keeps the place and the binding of the old one, but nothing of its content: the
    // inner Object is gone and turns comes from kit/brass.
    const SceneObject& lid = Part(root, "lid");
    EXPECT_EQ(lid.Position(), (Vec2{0, 9}));
    EXPECT_EQ(lid.Children().Count(), 0);
    EXPECT_EQ(root.Get<Dresser>().spares.at(0)->turns, 2);
}

TEST_F(PrefabTest, LayersComeFromAboveUnlessNamed) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetLayer(kUILayer);
    const SceneObject& root = Make(
        R"(<Object><Object name="a"/><Object name="b" layer="Default"><Object name="c"/></Object></Object>)", &parent);
    EXPECT_EQ(Part(root, "a").GetLayer(), kUILayer);
    // c takes its layer from b, the nearest above it, and not from the UI parent.
    EXPECT_EQ(Part(root, "b/c").GetLayer(), kDefaultLayer);
}

TEST_F(PrefabTest, EachMistakeIsNamedWithFileAndLine) {
    AddContent("templates/kit/bad.prefab", "\n\n<Knob turns='x'/>");
    AddContent("templates/kit/loop.prefab", "<Object>\n<Object use='kit/loop'/></Object>");
    const std::pair<const char*, const char*> cases[] = {
        {"<Knobb turns='1'/>", R"(text.prefab:2: there is no component "Knobb". Did you mean "Knob"?)"},
        {"<Drawer/>", "text.prefab:2: a template can't make a Drawer."},
        {"<Knob\nturn='1'/>", R"(text.prefab:3: Knob has no field "turn". Did you mean "turns"?)"},
        {"<Knob turns='1' turns='2'/>", R"(text.prefab:2: "turns" is given twice.)"},
        {"<Knob pos='1,2,3'/>", R"(text.prefab:2: pos: "1,2,3" should be 2 numbers with commas between them.)"},
        {"<Knob call='Pul(1)'/>", R"(text.prefab:2: call: nobody has an operation "Pul". Did you mean "Pull"?)"},
        {"<Knob call='Pull(x)'/>", "text.prefab:2: call: Pull takes a whole number."},
        {"<Knob call='#'/>", R"(text.prefab:2: call: there is no object "".)"},
        {"<Knob mark='#txet'/>", R"(text.prefab:2: mark: there is no object "txet". Did you mean "text"?)"},
        {"<Knob bind='spare[0]'/>", R"(text.prefab:2: bind: nobody has a member "spare". Did you mean "spares"?)"},
        {"<Knob bind='spares[99999999]'/>", "text.prefab:2: bind: spares has no entry [99999999]."},
        {"<Knob bind='drawers[1].knob'/>", "text.prefab:1: nothing is bound to Dresser.drawers[0].knob."},
        {"<Knob bind='drawers[0].knob, drawers[1].knob, drawers[2].knob, drawers[3].knob'/>",
         "text.prefab:1: it tips over."},
        {"<Object use='kit/bad'/><Object use='kit/bad'/>",
         R"(templates/kit/bad.prefab:3: turns: "x" is no whole number.)"},
        {"<Object use='kit/bat'/>",
         R"(text.prefab:2: there is no file templates/kit/bat.prefab. Did you mean "kit/bad"?)"},
        {"<Object use='kit/loop'/>", "templates/kit/loop.prefab:2: templates use each other in a circle: text.prefab > "
                                     "templates/kit/loop.prefab > templates/kit/loop.prefab."},
        {"<Knob>", "text.prefab:2: this is no XML: Start-end tags mismatch."},
    };
    for (const auto& [child, complaint] : cases) {
        Make(fmt::format("<Dresser>\n{}</Dresser>", child));
        EXPECT_EQ(TakeProblems(), complaint + std::string("\n")) << child;
    }
}

TEST_F(PrefabTest, AbsurdDepthAndSizeAreCutOff) {
    std::string opening, closing;
    for (int i = 0; i < 20'000; ++i) {
        opening += "<Object>";
        closing += "</Object>";
    }
    Make(opening + closing);
    EXPECT_EQ(TakeProblems(), "text.prefab:1: more than 64 levels are too deep.\n");

    // Each file uses the one before it twice, so twice28 would unfold to 2^29 - 1 = 536,870,911
    // objects. It is just 29 levels deep, so the limit on depth doesn't help and the elements must
    // be counted.
    AddContent("templates/twice0.prefab", "<Object/>");
    for (int i = 1; i <= 28; ++i) {
        AddContent(fmt::format("templates/twice{}.prefab", i),
                   fmt::format("<Object><Object use='twice{0}'/><Object use='twice{0}'/></Object>", i - 1));
    }
    Instantiate("twice28", nullptr);
    EXPECT_TRUE(TakeProblems().ends_with(":1: more than 10000 elements are too many.\n"));
}

TEST_F(PrefabTest, AllShippedTemplatesLoadWithoutAProblem) {
    for (const std::string& path : Assets::Get().List("", ".prefab")) {
        // Those of films don't ship; a mistake in one fails the build of the content.
        if (!path.starts_with("films/")) Assets::Get().Load<Prefab>(path);
    }
}

} // namespace
} // namespace engine
