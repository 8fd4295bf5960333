/*
 * Checks that decoding an image and reading only its size agree, both on what they refuse and on
 * real WebP data. The data is encoded here with libwebp, so no sample files are needed.
 */
#include "engine/render/Image.h"
#include "engine/render/ImageSize.h"

#include <gtest/gtest.h>
#include <webp/encode.h>

namespace engine {
namespace {

TEST(Image, OtherFormatsAreRefused) {
    for (const std::string_view other : {"P5 1 1 255 a", "P5 0 0 255 ", "GIF89a", "RIFF....WEBP", ""}) {
        EXPECT_FALSE(Image::Decode(other)) << other;
        EXPECT_FALSE(ImageSize::Of(other)) << other;
    }
}

enum class Loss { Some, None };

std::string ToWebp(const Image& image, Loss loss) {
    const auto* pixels = reinterpret_cast<const uint8_t*>(image.pixels.data());
    const int stride = image.width * static_cast<int>(sizeof(Pixel));
    uint8_t* bytes = nullptr;
    const size_t size = loss == Loss::None ? WebPEncodeLosslessRGBA(pixels, image.width, image.height, stride, &bytes)
                                           : WebPEncodeRGBA(pixels, image.width, image.height, stride, 90, &bytes);
    // Copied first, because the encoder's buffer belongs to libwebp and must go back through
    // WebPFree.
    std::string webp(reinterpret_cast<const char*>(bytes), size);
    WebPFree(bytes);
    return webp;
}

TEST(Image, TheHeadOfEachKindOfWebpTellsItsSize) {
    // 300 and 2100 need more than one byte, so a size read from a single byte would be caught.
    const Image clear = Image::Filled(300, 7, {90, 200, 40, 128});
    const Image solid = Image::Filled(9, 2100, {90, 200, 40, 255});
    // Lossy with alpha, lossy without and lossless each start with a different chunk, and each
    // keeps its size in another place.
    for (const auto& [image, loss] : {std::pair(&clear, Loss::Some), {&solid, Loss::Some}, {&clear, Loss::None}}) {
        const std::string webp = ToWebp(*image, loss);
        const std::optional<ImageSize> size = ImageSize::Of(webp);
        const Result<Image> decoded = Image::Decode(webp);
        ASSERT_TRUE(size && decoded);
        EXPECT_EQ(std::pair(size->width, size->height), std::pair(image->width, image->height));
        EXPECT_EQ(std::pair(decoded->width, decoded->height), std::pair(image->width, image->height));
        EXPECT_EQ(decoded->At(5, 5).a, image->At(5, 5).a);
        // Lossy coding may shift a colour slightly, but alpha must come back exactly.
        EXPECT_NEAR(decoded->At(5, 5).g, image->At(5, 5).g, 2);
        // Half the data still has the head, yet must not decode.
        EXPECT_FALSE(Image::Decode(webp.substr(0, webp.size() / 2)));
    }
}

} // namespace
} // namespace engine
