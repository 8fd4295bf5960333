#pragma once

#include "engine/render/Image.h"
#include "play/Options.h"

#include <array>

namespace play {

struct ScreenShape {
    std::string_view name;
    int width;
    int height;
};

constexpr std::array<ScreenShape, 3> kScreenShapes{
    {{"phone", 1080, 1920}, {"long", 1080, 2340}, {"tablet", 1440, 1920}}};

/// An approved picture leaves the bar out, or each new page would change them all.
enum class PageBar { Shown, Hidden };

/// A gallery page in all screen shapes, each a few seconds after a fresh start, and each `height` pixels high.
engine::Result<std::vector<engine::Image>> PicturesOfPage(std::string_view page, int height, uint64_t seed,
                                                          PageBar bar);

engine::Result<engine::Image> GallerySheet(uint64_t seed);

} // namespace play
