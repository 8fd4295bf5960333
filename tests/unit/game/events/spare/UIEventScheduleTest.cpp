/*
 * Builds a small prefab from text and checks that the object bound to it is shown only while the
 * named event runs.
 */
#include "game/events/spare/UIEventSchedule.h"

#include "engine/scene/Prefab.h"
#include "engine/ui/Label.h"
#include "support/EventTest.h"

namespace game {
namespace {

class UIEventScheduleTest : public EventTest {};

TEST_F(UIEventScheduleTest, ItsObjectIsThereWhileTheEventRuns) {
    // The component sits on the parent and binds the child sign as mObject, so hiding the sign
    // leaves the component's own object alone.
    SceneObject& made = Instantiate(*Prefab::FromText(R"(<UIEventScheduleGold mType="BOOSTER">
        <Object name="sign" bind="mObject"><Label name="rate" bind="mEventParm"/></Object></UIEventScheduleGold>)"),
                                    &UIRoot::Get().Object());
    const SceneObject& sign = *made.FindChild("sign", Depth::Children);
    Tick();
    EXPECT_FALSE(sign.IsActiveSelf());
    // The 2 given to the event appears on the bound label as x2.
    StartEvent(LimitedEvent::BOOSTER, 2);
    Tick();
    EXPECT_TRUE(sign.IsActiveSelf());
    EXPECT_EQ(sign.FindChild("rate", Depth::Children)->Get<Label>().Text(), "x2");
    // Far beyond the event's end, when the sign must be hidden again.
    Skip(400 * kDay);
    EXPECT_FALSE(sign.IsActiveSelf());
}

} // namespace
} // namespace game
