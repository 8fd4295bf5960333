#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// How much of each pixel a glyph covers, from 0 to 255, top row first.
struct Coverage {
    int width = 0;
    int height = 0;
    int left = 0; ///< From the pen to the left edge.
    int top = 0;  ///< From the baseline up to the top edge.
    std::vector<uint8_t> values;

    /// 0 outside.
    uint8_t At(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height ? values[y * width + x] : 0; }
    /// All that lies within `radius` pixels of it: the shape of a round outline.
    Coverage Grown(float radius) const;
};

} // namespace engine
