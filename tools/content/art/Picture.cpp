/*
 * Renders drawings with librsvg on cairo surfaces and keeps the pixels for pasting and export.
 * Render draws a sprite with a margin and cuts the margin off; Paste lays it on a larger picture
 * and repeats its edge. The pixels stay premultiplied, as cairo wants them, until ToPng or ToImage
 * makes their alpha straight.
 */
#include "content/art/Picture.h"

#include "engine/core/Problem.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

namespace content {
namespace {

/// Pixels that are rendered around a sprite and cut off again. The lamp must see what lies
/// outside a shape, also where the shape touches the sprite's edge.
constexpr int kMargin = 24;

template <class T, class Release> auto Owned(T* pointer, Release release) {
    return std::unique_ptr<T, Release>(pointer, release);
}

// Cairo draws right into the vector, without a copy, so the vector must outlive the surface and
// keep its size.
auto SurfaceOver(std::vector<uint32_t>& pixels, PixelSize size) {
    return Owned(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                     CAIRO_FORMAT_ARGB32, size.width, size.height, size.width * 4),
                 cairo_surface_destroy);
}

std::string DocumentWithMargin(const Drawing& drawing, const SharedArt& shared) {
    const Drawing::Box& box = drawing.box;
    // The margin is 24 pixels, turned into units: a box 100 wide with 200 pixels gets 12 units on
    // each side, and 124 units on 248 pixels keep the scale of 2.
    const double across = kMargin * box.width / drawing.pixels.width;
    const double down = kMargin * box.height / drawing.pixels.height;
    // Rounding to whole pixels can change the ratio of the sides a little; "none" stretches the
    // box over them instead of leaving a gap. The xlink prefix is declared here because the files'
    // own <svg> tags are gone.
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" )"
                       R"(viewBox="{} {} {} {}" preserveAspectRatio="none"><defs>{}</defs>{}</svg>)",
                       box.left - across, box.top - down, box.width + 2 * across, box.height + 2 * down,
                       shared.elements, drawing.elements);
}

engine::Result<> RenderSvg(const std::string& svg, std::vector<uint32_t>& pixels, PixelSize size) {
    const auto surface = SurfaceOver(pixels, size);
    const auto context = Owned(cairo_create(surface.get()), cairo_destroy);
    const RsvgRectangle viewport{0, 0, static_cast<double>(size.width), static_cast<double>(size.height)};
    GError* error = nullptr;
    const auto handle = Owned(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), g_object_unref);
    // When loading fails, drawing is skipped, so error holds the first failure.
    if (handle && rsvg_handle_render_document(handle.get(), context.get(), &viewport, &error)) return {};
    // The temporary owner frees the error at the end of this statement, after Fail has read the
    // message.
    return engine::Fail("can't be drawn: {}", Owned(error, g_error_free)->message);
}

} // namespace

Picture::Picture(PixelSize size) : mSize(size), mPixels(static_cast<size_t>(size.width) * size.height) {}

Picture Picture::Render(const Drawing& drawing, const SharedArt& shared) {
    const auto [width, height] = drawing.pixels;
    Picture wide({width + 2 * kMargin, height + 2 * kMargin});
    if (const auto rendered = RenderSvg(DocumentWithMargin(drawing, shared), wide.mPixels, wide.mSize); !rendered) {
        engine::Report({drawing.file.string(), 0, rendered.Reason()});
        return Picture();
    }
    Picture picture(drawing.pixels);
    for (int y = 0; y < height; ++y) std::copy_n(&wide.At(kMargin, kMargin + y), width, &picture.At(0, y));
    return picture;
}

void Picture::Paste(const Picture& other, int x, int y, int gutter) {
    const auto [width, height] = other.mSize;
    for (int row = -gutter; row < height + gutter; ++row) {
        for (int column = -gutter; column < width + gutter; ++column) {
            // In the gutter the nearest edge pixel is taken: column -2 reads column 0. The other
            // picture must have at least one pixel, and this one must have room for the gutter, as
            // the placements of Pack ensure.
            At(x + column, y + row) = other.At(std::clamp(column, 0, width - 1), std::clamp(row, 0, height - 1));
        }
    }
}

std::string Picture::ToPng() {
    const auto append = [](void* png, const unsigned char* bytes, unsigned int count) {
        static_cast<std::string*>(png)->append(reinterpret_cast<const char*>(bytes), count);
        return CAIRO_STATUS_SUCCESS;
    };
    std::string png;
    const cairo_status_t status = cairo_surface_write_to_png_stream(SurfaceOver(mPixels, mSize).get(), append, &png);
    ASSERT(status == CAIRO_STATUS_SUCCESS);
    return png;
}

engine::Image Picture::ToImage() const {
    const auto straight = [](uint32_t pixel) {
        const uint32_t alpha = pixel >> 24;
        const auto channel = [&](int shift) {
            // Adding half of alpha rounds to the nearest: alpha 128 and a channel of 64 give
            // (16320 + 64) / 128 = 128. A premultiplied channel is at most alpha, so the result
            // stays within 255.
            return static_cast<uint8_t>(((pixel >> shift & 0xff) * 255 + alpha / 2) / alpha);
        };
        // A clear pixel has no colour to restore, and its alpha of 0 must not become a divisor.
        return alpha == 0 ? engine::Pixel()
                          : engine::Pixel{channel(16), channel(8), channel(0), static_cast<uint8_t>(alpha)};
    };
    engine::Image image = engine::Image::Filled(mSize.width, mSize.height, {});
    std::ranges::transform(mPixels, image.pixels.begin(), straight);
    return image;
}

} // namespace content
