/*
 * Checks one merge pixel by pixel, with an overlay that sticks out on the right.
 */
#include "game/frame/spare/TexturesUtils.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(TexturesUtils, AnOverlayIsBlendedWholeWhereverItStarts) {
    constexpr Pixel kUnder{200, 0, 0, 255};
    constexpr Pixel kSolid{1, 2, 3, 255};
    const Image overlay{3, 1, {{0, 100, 0, 51}, kSolid, kSolid}};
    // Alpha 51 is a fifth, so red becomes 200 * 0.8 = 160 and green 100 * 0.2 = 20. The third
    // overlay pixel falls outside.
    const Image merged = TexturesUtils::MergeTextures(Image::Filled(4, 2, kUnder), overlay, 2, 0);
    EXPECT_EQ(merged.pixels,
              (std::vector{kUnder, kUnder, kUnder, kUnder, kUnder, kUnder, Pixel{160, 20, 0, 214}, kSolid}));
}

} // namespace
} // namespace game
