/*
 * Grows a solid square by 5.5 pixels and checks its edges and corners.
 */
#include "engine/text/Coverage.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Coverage, GrowsEvenlyWithRoundCornersAndNoHoles) {
    const Coverage square{.width = 20, .height = 20, .left = 3, .top = 20, .values = std::vector<uint8_t>(400, 255)};
    const Coverage grown = square.Grown(5.5f);
    // Takes places counted from the square's upper left pixel, so -1 is the first one outside.
    const auto at = [&](int x, int y) { return grown.At(x + square.left - grown.left, y + grown.top - square.top); };

    for (int x = -5; x < 25; ++x) EXPECT_EQ(at(x, 10), 255) << x;
    // Five pixels outside are full and the sixth is half covered.
    for (const int half : {at(-6, 10), at(25, 10), at(10, -6), at(10, 25)}) EXPECT_NEAR(half, 128, 1);
    EXPECT_EQ(at(-3, -3), 255);
    // The pixel's nearest corner is 4 * sqrt(2) = 5.66 away, beyond 5.5; a square corner would
    // fill it.
    EXPECT_EQ(at(-5, -5), 0);
}

} // namespace
} // namespace engine
