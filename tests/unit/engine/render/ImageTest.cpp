#include "engine/render/Image.h"
#include "engine/render/ImageSize.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Image, OnlyPngAndJpegAreRead) {
    for (const std::string_view other : {"P5 1 1 255 a", "P5 0 0 255 ", "GIF89a", ""}) {
        EXPECT_FALSE(Image::Decode(other)) << other;
        EXPECT_FALSE(ImageSize::Of(other)) << other;
    }
}

} // namespace
} // namespace engine
