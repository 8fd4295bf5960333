/*
 * Checks how an animation template plays on a described component. Make turns template text into a
 * fresh puppet, and Tick plays it at 60 ticks a second. Tracks write the puppet's fields, while
 * events and state hooks call its operations, whose words gather in a story that shows the order
 * and number of calls. The puppet, the animator and the hat are null until Make has run.
 */
#include "engine/motion/Animator.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class Puppet : public Component {
    COMPONENT(Puppet, Component);

    void Say(std::string_view word) { story += fmt::format("{} ", word); }
    void Hide() { Object().SetActive(false); }
    void Jump(std::string_view state) { Object().Get<Animator>().Play(state); }
    void OnFieldsChanged() override { ++changes; }

    Color color;
    int frame = 0;
    std::string face = "calm";
    std::string story;
    int changes = 0;
};

DESCRIBE(Puppet) {
    FIELD(color);
    FIELD(frame);
    FIELD(face);
    OPERATION(Say);
    OPERATION(Hide);
    OPERATION(Jump);
}

class AnimatorTest : public EngineTest {
protected:
    void Make(std::string_view states, std::string_view attributes = "") {
        AddContent("templates/puppet.anim", fmt::format("<Animation {}>\n{}</Animation>", attributes, states));
        // Each call writes the same path, so a controller kept from an earlier Make would hide the
        // new text.
        Assets::Get().Forget<AnimationController>();
        mPuppet = Instantiate<Puppet>(*Prefab::FromText(R"xml(
            <Puppet scale="2"><also><Animator controller="puppet"/></also><Object name="hat" pos="0,5"/></Puppet>)xml"),
                                      nullptr);
        mAnimator = mPuppet->Object().Find<Animator>();
        mHat = mPuppet->Object().FindChild("hat", Depth::Children);
    }
    std::string TakeStory() const { return std::exchange(mPuppet->story, ""); }

    Puppet* mPuppet = nullptr;
    Animator* mAnimator = nullptr;
    SceneObject* mHat = nullptr;
};

TEST_F(AnimatorTest, TracksDriveFieldsAndGiveThemBack) {
    Make(R"xml(
        <State name="Idle"/>
        <State name="Bow">
          <Track field="scale" keys="0:1 1:3,5" curve="Linear"/>
          <Track object="hat" field="pos.x" keys="0:0 0.5:8 1:0"/>
          <Track object="hat" field="active" keys="0:true 0.5:false"/>
          <Track field="alpha" keys="0:1 1:0"/>
          <Track field="frame" keys="0:0 1:7" curve="Linear"/>
          <Track field="face" keys="0:sad 0.5:glad 0.6:mad"/>
          <Transition to="Idle"/>
        </State>)xml");
    // Set after Make, so the value given back must be this one and not the "calm" of the class.
    mPuppet->face = "own";
    mAnimator->Play("Bow");
    // At 0.5 s scale is halfway from 1 to 3,5, thus 2,3, and frame is 3.5 cut to 3. Text isn't
    // blended: face holds the last key reached.
    Tick(30);
    EXPECT_NEAR(Distance(mPuppet->Object().Scale(), {2, 3}), 0, 0.01);
    EXPECT_NEAR(Distance(mHat->Position(), {8, 5}), 0, 0.01);
    EXPECT_FALSE(mHat->IsActiveSelf());
    EXPECT_NEAR(mPuppet->color.a, 0.5, 0.01);
    EXPECT_EQ(mPuppet->frame, 3);
    EXPECT_EQ(mPuppet->face, "glad");
    EXPECT_GT(mPuppet->changes, 0);

    // At 1 s Bow is over and its bare transition leads to Idle, which has no tracks, so the driven
    // fields return to their former values.
    Tick(30);
    EXPECT_TRUE(mAnimator->IsIn("Idle"));
    EXPECT_EQ(mPuppet->Object().Scale(), (Vec2{2, 2}));
    EXPECT_TRUE(mHat->IsActiveSelf());
    EXPECT_EQ(mPuppet->color, kWhite);
    EXPECT_EQ(mPuppet->face, "own");
}

TEST_F(AnimatorTest, ACurveThatGoesThereAndBackEndsWhereItBegan) {
    Make(R"xml(<State name="Nod"><Track field="rot" keys="0:10 0.2:30" curve="0:0 0.5:1 1:0"/></State>)xml");
    // Six ticks are half of the 0.2 s, where the curve gives 1 and thus 30. At the end it gives 0,
    // so the first key's 10 remains, not the last key's 30.
    Tick(6);
    EXPECT_NEAR(mPuppet->Object().Rotation(), 30, 0.01);
    Tick(60);
    EXPECT_EQ(mPuppet->Object().Rotation(), 10);
}

TEST_F(AnimatorTest, ParametersAndExitTimesLeadFromStateToState) {
    Make(R"xml(
        <State name="Idle" onExit="Say(leave)"><Transition to="Walk" when="on, Direction=2"/></State>
        <State name="Walk" length="0.5" loops="true" onEnter="Say(walk)"><Transition to="Idle" when="!on" exit="0.5"/></State>
        <State name="Hit" length="0.1" onEnter="Say(hit)" onUpdate="Say(.)"><Transition to="Idle"/></State>
        <Transition to="Hit" trigger="Damage"/>)xml");
    mAnimator->SetTrigger("Unknown");
    // Both conditions must hold, so this alone leaves it in Idle.
    mAnimator->SetBool("on", true);
    Tick(5);
    EXPECT_EQ(TakeStory(), "");
    mAnimator->SetInteger("Direction", 2);
    Tick(20);
    EXPECT_EQ(TakeStory(), "leave walk ");

    mAnimator->SetBool("on", false); // The middle of the first run has passed.
    // Walk lasts 30 ticks, so the exit at 0.5 comes round again at tick 45; 20 and 24 make 44, one
    // short of it.
    Tick(24);
    EXPECT_NEAR(mAnimator->Progress(), 44 / 30.0, 1e-3);
    Tick();
    EXPECT_TRUE(mAnimator->IsIn("Idle"));

    mAnimator->SetTrigger("Damage");
    // Hit lasts 0.1 s: six ticks, six dots.
    Tick(60);
    EXPECT_EQ(TakeStory(), "leave hit . . . . . . ");
}

TEST_F(AnimatorTest, EachEventFiresOnceInEachRunHoweverLongTheTick) {
    Make(R"xml(<State name="Loop" loops="true"><Event time="0.15" call="Say(b)"/><Event call="Say(a)"/></State>)xml");
    // Without a length the run ends at its last event, 0.15 s or nine ticks, so the ninth tick
    // fires b and the next run's a.
    Tick(8);
    EXPECT_EQ(TakeStory(), "a ");
    Tick();
    EXPECT_EQ(TakeStory(), "b a ");
    Clock::Get().SetTimeScale(20);
    // A tick of 20/60 s spans two whole runs of 0.15 s.
    Tick();
    EXPECT_EQ(TakeStory(), "b a b a ");
    // From 0.075 s a tick of 5/60 s reaches 0.158 s; the event at 0 was skipped by the late start.
    mAnimator->Play("Loop", 0.5f);
    Clock::Get().SetTimeScale(5);
    Tick();
    EXPECT_EQ(TakeStory(), "b a ");
}

TEST_F(AnimatorTest, AnEventThatEndsTheStateEndsItsEvents) {
    // Both events are due at time 0, and the first takes the puppet out of the state, so the
    // second must not follow.
    for (const char* call : {"Hide", "Jump(Other)"}) {
        Make(fmt::format("<State name='First'><Event call='{}'/><Event call='Say(late)'/></State><State name='Other'/>",
                         call));
        Tick(3);
        EXPECT_EQ(TakeStory(), "") << call;
    }
}

TEST_F(AnimatorTest, SwitchedOffItHoldsButANewLifeStartsAfresh) {
    Make(R"xml(<State name="Idle"/><State name="Turn"><Track field="rot" keys="0:0 1:60" curve="Linear"/></State>)xml");
    SceneObject& object = mPuppet->Object();
    mAnimator->Play("Turn", 0.5f);
    mAnimator->SetEnabled(false);
    Tick(10);
    mAnimator->SetEnabled(true);
    // Turn stood at 30 degrees; the ten disabled ticks add nothing and this one adds 60/60.
    Tick();
    EXPECT_NEAR(object.Rotation(), 31, 0.01);

    mAnimator->SetEnabled(false);
    // The life ends while the animator is disabled, and still enabling it must begin with the
    // first state and not resume Turn.
    object.EndLife();
    object.SetActive(true);
    mAnimator->SetEnabled(true);
    EXPECT_TRUE(mAnimator->IsIn("Idle"));
    EXPECT_EQ(object.Rotation(), 0);
}

TEST_F(AnimatorTest, MereLooksWaitForAPictureButTheirEventsDoNot) {
    Make(R"xml(<State name="Turn" loops="true"><Track field="rot" keys="0:0 1:60" curve="Linear"/>
                 <Event time="0.1" call="Say(now)"/></State>)xml",
         "looksOnly='true'");
    // Ticks fire the event but leave the rotation; the BeforeDraw hook then writes 20 ticks' worth
    // at once.
    Tick(10);
    EXPECT_EQ(TakeStory(), "now ");
    EXPECT_EQ(mPuppet->Object().Rotation(), 0);
    const size_t allocations = AllocationCount();
    Tick(10);
    World::Get().Run(Hook::BeforeDraw);
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_NEAR(mPuppet->Object().Rotation(), 20, 0.01);
}

TEST_F(AnimatorTest, MistakesAreNamedWhenTheTemplateLoads) {
    const std::pair<const char*, const char*> cases[] = {
        {"<Track object='hut' field='rot' keys='0:1'/>", R"(there is no object "hut". Did you mean "hat"?)"},
        {"<Track field='colour' keys='0:1'/>", R"("text" has no field "colour". Did you mean "color"?)"},
        {"<Track field='pos' keys='0:1,2,3'/>", "each key should be 1 or 2 numbers."},
        {"<Track field='frame' keys='0:1 1:x'/>", R"("x" is no whole number.)"},
        {"<Track field='rot' keys='1:1 0:2'/>", R"(the key "0:2" comes too early.)"},
        {"<Track field='active' keys='0:false'/>", "an animation can't switch its own object."},
        {"<Event call='Sai(a)'/>", R"(nobody has an operation "Sai". Did you mean "Say"?)"},
        {"<Event call='Hide(1)'/>", "Hide takes no argument."},
        {"<Transition to='Idel'/>", R"(there is no state "Idel". Did you mean "Idle"?)"},
        {"<Transition to='Idle' when='n>2'/>", R"("n>2" is no condition: write on, !on, n=2 or n!=2.)"},
    };
    for (const auto& [child, complaint] : cases) {
        // The opening tag takes the first line and the state the second, hence the 2 in the
        // complaint.
        Make(fmt::format("<State name='Idle'>{}</State>", child));
        Tick(2);
        const std::string said = TakeProblems();
        EXPECT_TRUE(said.ends_with(fmt::format("templates/puppet.anim:2: {}\n", complaint))) << said;
    }
}

TEST_F(AnimatorTest, AllShippedAnimationsLoadWithoutAProblem) {
    for (const std::string& path : Assets::Get().List("", ".anim")) Assets::Get().Load<AnimationController>(path);
}

} // namespace
} // namespace engine
