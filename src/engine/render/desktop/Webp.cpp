/*
 * Turns WebP bytes into an RGBA image: the header gives the size, then the pixels are decoded
 * straight into the image's own memory.
 */
#include "engine/render/Webp.h"

#include <webp/decode.h>

namespace engine {

Result<Image> DecodeWebp(std::string_view webp) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(webp.data());
    const Failure unreadable = Fail("this is no picture that can be read.");
    WebPBitstreamFeatures features;
    // A moving one could claim any size.
    if (WebPGetFeatures(bytes, webp.size(), &features) != VP8_STATUS_OK || features.has_animation) return unreadable;
    Image image = Image::Filled(features.width, features.height, {});
    auto* pixels = reinterpret_cast<uint8_t*>(image.pixels.data());
    // WebP writes four bytes for each pixel and rows without gaps, so Pixel must be exactly that
    // size.
    const int stride = image.width * static_cast<int>(sizeof(Pixel));
    if (!WebPDecodeRGBAInto(bytes, webp.size(), pixels, image.pixels.size() * sizeof(Pixel), stride)) return unreadable;
    return image;
}

} // namespace engine
