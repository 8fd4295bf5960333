/*
 * Scrolls a tall content inside a small panel and checks where the view comes to rest, with and
 * without the limit at the content's end, and when the callback runs.
 */
#include "game/ui/spare/ScrollToTarget.h"

#include "support/WidgetTest.h"

namespace game {
namespace {

using ScrollToTargetTest = WidgetTest;

TEST_F(ScrollToTargetTest, ScrollingCentresItsTargetAsFarAsTheContentGoes) {
    auto& view = Make<ScrollView>(R"(<ScrollView><also><Panel clipping="Soft" size="200,200"/></also>
        <Widget size="200,1000" pos="0,-400"/><Object name="middle" pos="0,-300"/><Object name="end" pos="0,-890"/>
        </ScrollView>)");
    int arrivals = 0;
    // The spring needs ticks to arrive, so the callback has not yet run when the call returns.
    // With Arrive::AtOnce below it has.
    ScrollToTarget(view, Child("middle").WorldPosition(), Arrive::BySpring, [&] { ++arrivals; });
    EXPECT_EQ(arrivals, 0);
    ASSERT_TRUE(TickUntil([&] { return arrivals == 1; }));
    EXPECT_NEAR(view.Object().Position().y, 300, 0.1f);

    ScrollToTarget(view, Child("end").WorldPosition(), Arrive::AtOnce, [&] { ++arrivals; });
    EXPECT_EQ(arrivals, 2);
    // The content reaches down to -900 and the panel to -100, so the view stops at 800, although
    // centring the target would take 890.
    EXPECT_NEAR(view.Object().Position().y, 800, 0.1f);
    ScrollToTargetDontConstrain(view, Child("end").WorldPosition(), Arrive::AtOnce);
    EXPECT_NEAR(view.Object().Position().y, 890, 0.1f);
}

} // namespace
} // namespace game
