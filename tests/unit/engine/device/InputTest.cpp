/*
 * Pushes raw events into Input and watches tick by tick what becomes of them; pushed events wait
 * until a Tick takes them in. Watch writes one letter for each tick, so a test can compare the
 * whole life of a touch with a short string. The last test needs no engine: it feeds frame times
 * to a TickPacer and compares the ticks it grants.
 */
#include "engine/device/Input.h"

#include "engine/device/TickPacer.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

class InputTest : public EngineTest {
protected:
    /// A letter a tick for the primary touch: b began, h held, t ended as a tap, e ended otherwise, . none.
    std::string Watch(int ticks) {
        std::string story;
        for (int i = 0; i < ticks; ++i) {
            Tick();
            const Touch* touch = mInput.PrimaryTouch();
            // The order matters: a tap has ended too, so it must be asked for before the plain
            // end.
            story += !touch ? '.' : touch->began ? 'b' : touch->IsTap() ? 't' : touch->ended ? 'e' : 'h';
        }
        return story;
    }

    Input& mInput = Input::Get();
};

TEST_F(InputTest, AHundredTapsInOneFrameAreSeenOneByOneAndSoonOver) {
    for (int i = 0; i < 100; ++i) {
        mInput.Push({.kind = Kind::Press});
        mInput.Push({.kind = Kind::Release});
    }
    // Press and release show in ticks of their own, so a tap takes two. Eight taps are seen in 16
    // ticks, and the rest are dropped instead of keeping the game busy for 200.
    EXPECT_EQ(Watch(19), "btbtbtbtbtbtbtbt...");
}

TEST_F(InputTest, ATouchThatStrayedIsNoTapEvenWhenItComesBack) {
    const struct {
        int touch;
        float strays;
        const char* story;
    } cases[] = {{kLeftMouseButton, 9, "bt."}, {kLeftMouseButton, 11, "be."}, {0, 39, "bt."}, {0, 41, "be."}};
    // The mouse may stray by 9 but not 11, a finger by 39 but not 41. The release is back at the
    // start, so it is the farthest point that decides, not the last.
    for (const auto& [touch, strays, story] : cases) {
        mInput.Push({.kind = Kind::Press, .touch = touch});
        mInput.Push({.kind = Kind::Move, .position = {strays, 0}, .touch = touch});
        mInput.Push({.kind = Kind::Release, .touch = touch});
        EXPECT_EQ(Watch(3), story) << touch << ' ' << strays;
    }
}

TEST_F(InputTest, AnInterceptorCannotLeaveATouchDown) {
    mInput.Push({.kind = Kind::Press});
    Tick();
    mInput.SetInterceptor([](const InputEvent&) { return true; });
    mInput.Push({.kind = Kind::Release});
    mInput.Push({.kind = Kind::Press});
    // The release gets through because its touch began before the interceptor was set; the new
    // press is swallowed.
    EXPECT_EQ(Watch(3), "t..");
}

TEST_F(InputTest, AFingerThatRestsOnTheGlassLetsOthersTap) {
    mInput.Push({.kind = Kind::Press, .touch = 0});
    EXPECT_EQ(Watch(2), "bh");
    mInput.Push({.kind = Kind::Press, .touch = 1});
    mInput.Push({.kind = Kind::Release, .touch = 1});
    // The newer finger becomes the primary touch for its tap, then the resting one takes over
    // again, still held.
    EXPECT_EQ(Watch(3), "bth");
}

TEST_F(InputTest, TwoFingersPinch) {
    mInput.Push({.kind = Kind::Press, .position = {100, 0}, .touch = 0});
    mInput.Push({.kind = Kind::Press, .position = {200, 0}, .touch = 1});
    Tick();
    mInput.Push({.kind = Kind::Move, .position = {230, 0}, .touch = 1});
    Tick();
    // The fingers were 100 apart and are now 130 apart.
    EXPECT_FLOAT_EQ(mInput.Pinch(), 30);
}

// Time is measured in ticks. The first row adds up to only 7.4 yet gives 8, as a frame close to
// one tick counts as one. Half ticks give a tick every other time, starting with the first. After
// a stall of 300 only four ticks are granted, and the rest are not owed later.
TEST(TickPacerTest, KeepsTimeOnAnyDisplayAndDropsWhatAStallCost) {
    const struct {
        std::vector<double> elapsed;
        std::vector<int> ticks;
    } cases[] = {
        {{0.9, 1.1, 0.9, 0.9, 0.9, 0.9, 0.9, 0.9}, {1, 1, 1, 1, 1, 1, 1, 1}},
        {{0.5, 0.5, 0.5, 0.5}, {1, 0, 1, 0}},
        {{2, 2}, {2, 2}},
        {{4, 4}, {4, 4}},
        {{300, 1}, {4, 1}},
    };
    for (const auto& [elapsed, expected] : cases) {
        TickPacer pacer;
        std::vector<int> ticks;
        for (const double each : elapsed) ticks.push_back(pacer.TicksDue(each));
        EXPECT_EQ(ticks, expected);
    }
}

} // namespace
} // namespace engine
