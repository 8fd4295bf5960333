/*
 * Pins down how curve text is read, evaluated and written back. A curve is a number, a name or a
 * row of keys, each time:value with an optional slope, or one slope for either side.
 */
#include "engine/motion/Curve.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

const Curve kHop = Curve::Define("TestHop", "0:0 0.4:1 1:0");

TEST(CurveTest, GivesItsValuesAlsoAfterBeingWrittenAndRead) {
    const struct {
        const char* text;
        float time, value;
    } cases[] = {
        {"Linear", 0.3f, 0.3f},
        {"QuadIn", 0.5f, 0.25f},
        {"QuadOut", 0.5f, 0.75f},
        {"QuartInOut", 0.75f, 0.9688f},
        {"SineOut", 1 / 3.0f, 0.5f},
        {"BackOut", 0.58f, 1.1f},
        {"QuadIn", 7, 1},
        {"QuadOut", -1, 0},
        {"0.5", 0.9f, 0.5f},
        {"0:1 0.3:1.12 1:0", 0.3f, 1.12f},
        {"1:4  2:6", 0, 4},
        {"1:4 2:6", 9, 6},
        {"0:0:2 2:4:2", 0.5f, 1},
        {"0:0:2 1:1:0", 0.5f, 0.75f},
        {"0:0:1 1:1:1:-1 2:0:-1", 1.25f, 0.75f},
        {"TestHop", 0.2f, 0.5f},
    };
    // Outside its keys a curve holds its end value: "1:4 2:6" gives 6 at 9. With slopes 2 and 0,
    // "0:0:2 1:1:0" gives 0.5 + 2/8 = 0.75 halfway.
    for (const auto& [text, time, value] : cases) {
        const Curve curve = *Curve::Parse(text);
        EXPECT_NEAR(curve.At(time), value, 1e-3) << text;
        EXPECT_EQ(Curve::Parse(curve.ToString())->At(time), curve.At(time)) << text;
    }
}

TEST(CurveTest, KeysWithoutSlopesAreNeverOvershot) {
    // The steep climb to 0.95 could carry a plain smooth curve above 1.
    const Curve curve = *Curve::Parse("0:0 0.1:0.95 0.9:1 1:0");
    for (int i = 0; i <= 100; ++i) EXPECT_LE(curve.At(static_cast<float>(i) / 100), 1.0f) << i;
}

TEST(CurveTest, BadTextIsRefused) {
    for (const char* text : {"", "0:1 0:2", "1:1 0:2", "0:1 0.5", "0:x", "0:1:2:3:4"}) {
        EXPECT_FALSE(Curve::Parse(text)) << text;
    }
    EXPECT_EQ(Curve::Parse("TestHob").Reason(), "\"TestHob\" is no curve. Did you mean \"TestHop\"?");
}

} // namespace
} // namespace engine
