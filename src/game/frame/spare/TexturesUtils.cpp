/*
 * Blends one image over another, pixel by pixel, and returns the result.
 */
#include "game/frame/spare/TexturesUtils.h"

#include <algorithm>

namespace game::TexturesUtils {

Image MergeTextures(Image src, const Image& dest, int startX, int startY) {
    // Rows count from the top but `startY` from the bottom: heights 100 and 20 with `startY` 10
    // give 100 - 10 - 20 = 70.
    const int top = src.height - startY - dest.height;
    for (int y = std::max(0, top); y < std::min(src.height, top + dest.height); ++y) {
        for (int x = std::max(0, startX); x < std::min(src.width, startX + dest.width); ++x) {
            const Pixel over = dest.At(x - startX, y - top);
            for (uint8_t Pixel::* channel : {&Pixel::r, &Pixel::g, &Pixel::b, &Pixel::a}) {
                uint8_t& under = src.At(x, y).*channel;
                // Adding 127 rounds to the nearest value instead of down.
                under = static_cast<uint8_t>((under * (255 - over.a) + over.*channel * over.a + 127) / 255);
            }
        }
    }
    return src;
}

} // namespace game::TexturesUtils
