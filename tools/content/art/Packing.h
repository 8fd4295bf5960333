#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace content {

/// Pixels on a side: what every phone can hold in one texture.
constexpr int kLargestPage = 2048;
/// Pixels around each sprite that repeat its edge, so that filtering never reaches a neighbour.
constexpr int kGutter = 2;
constexpr int kLargestSprite = kLargestPage - 2 * kGutter;

struct PixelSize {
    int width = 0;
    int height = 0;
};

struct Placement {
    size_t index = 0; ///< Into the sizes that were packed.
    int x = 0;        ///< Of the sprite's top left corner, inside its gutter.
    int y = 0;
};

struct Page {
    PixelSize size;
    std::vector<Placement> placements;
};

/// Lays sprites of at most `kLargestSprite` on few and small pages.
std::vector<Page> Pack(std::span<const PixelSize> sizes);

} // namespace content
