/*
 * Checks that the small movements of scene objects end in the right place even when one cuts off
 * another. Ticks advance them, and only the final state counts, apart from the immediate answer to
 * a press.
 */
#include "game/frame/Motion.h"

#include "support/EngineTest.h"

namespace game {
namespace {

using MotionTest = EngineTest;

TEST_F(MotionTest, MovesThatInterruptEachOtherEndAtRest) {
    SceneObject& block = SceneObject::Create("block");
    motion::Hint(block);
    motion::Press(block);
    EXPECT_LT(block.Scale().y, 0.97f) << "a touch shows in its own tick";
    // Each move starts two ticks after the one before, from whatever scale that left behind.
    for (Tween (*move)(SceneObject&) : {motion::Swell, motion::Pop, motion::Land, motion::Press, motion::Release}) {
        Tick(2);
        move(block);
    }
    TickFor(1);
    EXPECT_EQ(block.Scale(), (Vec2{1, 1}));
    EXPECT_FALSE(IsTweening(block));
}

TEST_F(MotionTest, TheLastOfALongRowIsInPlaceInTimeAlsoWhenShownTwice) {
    SceneObject& last = SceneObject::Create("last");
    last.SetPosition({5, 100});
    motion::Appear(last, 0, 1);
    Tick(2);
    // The object may still be away from its place here. Taking its current position as the goal
    // would leave it off {5, 100}.
    motion::Appear(last, 29, 30);
    EXPECT_FALSE(last.IsActive());
    // Item 29 of 30 must have arrived within 0.4 seconds, so the delay cannot grow freely with the
    // row.
    TickFor(0.4f);
    EXPECT_TRUE(last.IsActive());
    EXPECT_EQ(last.Position(), (Vec2{5, 100}));
}

} // namespace
} // namespace game
