/*
 * Spreads sprites over pages with stb_rect_pack. Pack adds the gutter to each sprite, fills a page
 * of the largest size, narrows it, and goes on with what was left over. A sprite of the largest
 * size just fits an empty page with its gutter, so each round places something and the loop ends.
 */
#include "content/art/Packing.h"

#include "engine/core/Assert.h"

#include <algorithm>

#include <stb/stb_rect_pack.h>

namespace content {
namespace {

using Rects = std::vector<stbrp_rect>;

/// Places what fits on a page of that width, and answers the rest.
Rects Fill(Rects& rects, int width) {
    // One node for each pixel of width lets the packer work without rounding widths up.
    std::vector<stbrp_node> nodes(static_cast<size_t>(width));
    stbrp_context context;
    stbrp_init_target(&context, width, kLargestPage, nodes.data(), width);
    stbrp_pack_rects(&context, rects.data(), static_cast<int>(rects.size()));
    // This changes the order, so from here rect.id alone tells which sprite a rectangle belongs
    // to.
    const auto unplaced = std::ranges::partition(rects, [](const stbrp_rect& rect) { return rect.was_packed != 0; });
    Rects rest(unplaced.begin(), unplaced.end());
    rects.erase(unplaced.begin(), unplaced.end());
    return rest;
}

Page PageAround(const Rects& rects) {
    Page page;
    for (const stbrp_rect& rect : rects) {
        page.size = {std::max(page.size.width, rect.x + rect.w), std::max(page.size.height, rect.y + rect.h)};
        // A sprite of 100 x 50 takes 104 x 54; with that placed at 0, 0, its own corner is at 2,
        // 2.
        page.placements.push_back({static_cast<size_t>(rect.id), rect.x + kGutter, rect.y + kGutter});
    }
    return page;
}

Page SmallestPage(const Rects& placed) {
    constexpr int kWidthStep = 32;
    const auto area = [](const Page& page) { return page.size.width * page.size.height; };
    Page best = PageAround(placed);
    for (int width = kLargestPage - kWidthStep; width > 0; width -= kWidthStep) {
        Rects narrower = placed;
        // The height can't grow past kLargestPage, so narrowing stops once a rectangle is left
        // over.
        if (!Fill(narrower, width).empty()) break;
        if (Page page = PageAround(narrower); area(page) < area(best)) best = std::move(page);
    }
    return best;
}

} // namespace

std::vector<Page> Pack(std::span<const PixelSize> sizes) {
    Rects waiting;
    for (const PixelSize& size : sizes) {
        ASSERT(std::max(size.width, size.height) <= kLargestSprite);
        waiting.push_back(
            {static_cast<int>(waiting.size()), size.width + 2 * kGutter, size.height + 2 * kGutter, 0, 0, 0});
    }
    std::vector<Page> pages;
    while (!waiting.empty()) {
        Rects rest = Fill(waiting, kLargestPage);
        pages.push_back(SmallestPage(waiting));
        waiting = std::move(rest);
    }
    return pages;
}

} // namespace content
