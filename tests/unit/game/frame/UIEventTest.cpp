/*
 * Checks the event bus of the user interface and two users of it, the shop badges and the score
 * texts. Listeners are registered by event type, target and method, and a raise calls them in
 * turn. The hearers count their calls and can run an action in the middle of a raise. That shows
 * what happens when the list changes while it is being walked.
 */
#include "game/frame/UIEvent.h"

#include "game/puzzle/board/view/StageEvents.h"
#include "game/shop/ShopBadges.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace game {
namespace {

class UIEventTest : public EngineTest {
protected:
    // The base is a parameter so that the same hearer can be a plain object or a component that
    // dies with its scene object.
    template <class Base> struct Hearer : Base {
        void Hear() {
            ++heard;
            // The action is taken out before it runs, so a nested raise that reaches this hearer
            // again cannot repeat it.
            if (then) std::exchange(then, {})();
        }
        // A second method with the same effect, to show that removal goes by method and not just
        // by target.
        void HearToo() { Hear(); }
        void Read(const StageTextData& data) { texts.push_back(data); }

        int heard = 0;
        std::function<void()> then;
        std::vector<StageTextData> texts;
    };
    using Plain = Hearer<Referable>;
    using InScene = Hearer<Component>;

    static void Raise() { UIEvent::Invoke<EventEscape>(); }

    Plain mFirst;
    Plain mSecond;
};

TEST_F(UIEventTest, RemovalTakesAllRegistrationsOfJustThatTargetAndMethod) {
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mFirst);
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mFirst);
    UIEvent::AddEvent<EventEscape, &Plain::HearToo>(mFirst);
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mSecond);
    UIEvent::AddEvent<EventLoggedOut, &Plain::Hear>(mSecond);
    Raise();
    // Registering twice means being called twice: two calls of Hear and one of HearToo.
    EXPECT_EQ(std::exchange(mFirst.heard, 0), 3);

    UIEvent::RemoveEvent<EventEscape, &Plain::Hear>(mFirst);
    Raise();
    // Both registrations of Hear are gone and HearToo remains. The other target has heard both
    // raises.
    EXPECT_EQ(mFirst.heard, 1);
    EXPECT_EQ(mSecond.heard, 2);

    // Raising may happen often, so it must not allocate memory once the listeners are in place.
    const size_t allocations = AllocationCount();
    Raise();
    EXPECT_EQ(AllocationCount(), allocations);
}

TEST_F(UIEventTest, ARaiseInsideARaiseSeesTheChangesAndTheOuterOneDoesNot) {
    Plain late;
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mFirst);
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mSecond);
    // The inner raise reaches just the late listener. The outer one goes on with the list it
    // started with: it still calls the second hearer, though that was removed, and leaves out the
    // late one.
    mFirst.then = [&] {
        UIEvent::RemoveAllEvents();
        UIEvent::AddEvent<EventEscape, &Plain::Hear>(late);
        Raise();
    };
    Raise();
    EXPECT_EQ(std::tuple(mFirst.heard, mSecond.heard, late.heard), std::tuple(1, 1, 1));
}

TEST_F(UIEventTest, AListenerThatIsDestroyedMidwayIsSkipped) {
    InScene& doomed = SceneObject::Create("window").Add<InScene>();
    UIEvent::AddEvent<EventEscape, &Plain::Hear>(mFirst);
    UIEvent::AddEvent<EventEscape, &InScene::Hear>(doomed);
    // The component is still due in the running raise, which must check that it is alive before
    // calling it.
    mFirst.then = [&] { doomed.Object().Destroy(); };
    Raise();
    EXPECT_EQ(doomed.heard, 0);
}

TEST_F(UIEventTest, ABadgeRaisesOnlyWhenItChanges) {
    UIEvent::AddEvent<FreeItemGoldBadge, &Plain::Hear>(mFirst);
    // The badge starts hidden, so the first false and the repeated true change nothing. Three real
    // changes remain.
    for (const bool shown : {false, true, true, false, true}) ShopFreeGoldBadge::Set(shown);
    EXPECT_EQ(mFirst.heard, 3);
    EXPECT_TRUE(ShopFreeGoldBadge::IsShown());
    EXPECT_FALSE(ShopFreePackageBadge::IsShown());
}

TEST_F(UIEventTest, AScoreIsSentInItsColour) {
    UIEvent::AddEvent<EventStageText, &Plain::Read>(mFirst);
    // A score of 0 sends no text.
    UIEvent::SendStageScore(0, {}, "red");
    EXPECT_TRUE(mFirst.texts.empty());

    // Four digits are red, green, blue and alpha, each doubled: f800 becomes ff, 88, 00 and alpha
    // 00. Five digits, wrong letters or no text at all give a transparent colour, and the score is
    // still sent.
    const std::pair<const char*, Color> cases[] = {
        {"#FF8800", Color::Rgb(0xff8800)},
        {"#f800", Color::Rgb(0xff8800, 0)},
        {"Red", Color::Rgb(0xff0000)},
        {"#ff880", kTransparent},
        {"#ggg", kTransparent},
        {"", kTransparent},
    };
    for (const auto& [html, color] : cases) {
        UIEvent::SendStageScore(1200, {}, html);
        EXPECT_EQ(mFirst.texts.back().mText, "1200");
        EXPECT_EQ(mFirst.texts.back().mColor, color) << html;
    }
}

} // namespace
} // namespace game
