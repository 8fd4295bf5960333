#include "content/art/Webp.h"

#include "engine/core/Assert.h"

#include <webp/encode.h>

namespace content {
namespace {

using engine::Image;
using engine::Pixel;

// Both of 100, and more means larger files.
constexpr float kCloseQuality = 92;
constexpr int kExactQuality = 40;

/// Up to this alpha, a pixel's own colour can't be seen.
constexpr int kFaint = 12;

/// Gives what can't be seen the colours of what lies around it. The format mixes the colours of neighbours, and each
/// shape would get a grey rim.
void SpreadColours(Image& image) {
    if (image.pixels.size() <= 1) return;
    Image half = image.Resized((image.width + 1) / 2, (image.height + 1) / 2);
    for (Pixel& pixel : half.pixels) pixel.a = pixel.a > 0 ? 255 : 0;
    SpreadColours(half);
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            Pixel& pixel = image.At(x, y);
            const Pixel around = half.At(x / 2, y / 2);
            if (pixel.a <= kFaint) pixel = {around.r, around.g, around.b, pixel.a};
        }
    }
}

} // namespace

std::string ToWebp(Image image, Colours colours) {
    WebPConfig config;
    WebPPicture picture;
    const bool isReady = WebPConfigInit(&config) && WebPPictureInit(&picture);
    ASSERT(isReady);
    if (colours == Colours::Exact) {
        config.lossless = 1;
        config.near_lossless = kExactQuality;
    } else {
        SpreadColours(image);
        config.quality = kCloseQuality;
        config.use_sharp_yuv = 1; // Or thin lines would take on the colours beside them.
    }

    std::string bytes;
    picture.use_argb = 1;
    picture.width = image.width;
    picture.height = image.height;
    picture.custom_ptr = &bytes;
    picture.writer = [](const uint8_t* first, size_t count, const WebPPicture* written) {
        static_cast<std::string*>(written->custom_ptr)->append(reinterpret_cast<const char*>(first), count);
        return 1;
    };
    const int stride = image.width * static_cast<int>(sizeof(Pixel));
    const bool isWritten =
        WebPPictureImportRGBA(&picture, reinterpret_cast<const uint8_t*>(image.pixels.data()), stride) &&
        WebPEncode(&config, &picture);
    WebPPictureFree(&picture);
    ASSERT(isWritten);
    return bytes;
}

} // namespace content
