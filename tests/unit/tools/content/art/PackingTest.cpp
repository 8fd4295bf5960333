/*
 * Checks the placing of sprites on pages by rules that hold for any good layout, not by fixed
 * places. The first test packs many unlike sizes and looks at borders, gutters and completeness;
 * the second packs equal ones and looks at the area used.
 */
#include "content/art/Packing.h"

#include <gtest/gtest.h>

namespace content {
namespace {

TEST(PackingTest, SpillsOntoMorePagesAndKeepsGuttersApart) {
    std::vector<PixelSize> sizes{{kLargestSprite, kLargestSprite}};
    // Sides run from 1 to 500 and are the same in each run; i = 1 gives 174 x 312.
    for (int i = 1; i < 90; ++i) sizes.push_back({1 + i * 173 % 500, 1 + i * 311 % 500});

    std::vector<int> timesPlaced(sizes.size());
    for (const Page& page : Pack(sizes)) {
        EXPECT_LE(std::max(page.size.width, page.size.height), kLargestPage);
        const auto rightOf = [&](const Placement& place) { return place.x + sizes[place.index].width + kGutter; };
        const auto bottomOf = [&](const Placement& place) { return place.y + sizes[place.index].height + kGutter; };
        // Both sprites bring a gutter of their own, so two gutters lie between neighbours. Being
        // apart along one axis is enough, in either order, which is why both orders are tried
        // below.
        const auto isBefore = [&](const Placement& a, const Placement& b) {
            return rightOf(a) <= b.x - kGutter || bottomOf(a) <= b.y - kGutter;
        };
        for (const Placement& a : page.placements) {
            ++timesPlaced[a.index];
            EXPECT_GE(std::min(a.x, a.y), kGutter);
            EXPECT_LE(rightOf(a), page.size.width);
            EXPECT_LE(bottomOf(a), page.size.height);
            for (const Placement& b : page.placements) EXPECT_TRUE(&a == &b || isBefore(a, b) || isBefore(b, a));
        }
    }
    EXPECT_EQ(timesPlaced, std::vector(sizes.size(), 1));
}

TEST(PackingTest, WastesNoRoomOnEqualSprites) {
    constexpr int kSide = 200;
    const std::vector<Page> pages = Pack(std::vector<PixelSize>(12, {kSide - 2 * kGutter, kSide - 2 * kGutter}));
    ASSERT_EQ(pages.size(), 1U);
    // With its gutters each sprite takes 200 x 200, so twelve fill 480000 pixels and the page may
    // have no more.
    EXPECT_EQ(pages[0].size.width * pages[0].size.height, 12 * kSide * kSide);
}

} // namespace
} // namespace content
