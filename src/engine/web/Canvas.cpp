/*
 * Blends shapes, letters and pictures into an opaque picture. The drawing methods hand `Paint` a
 * rectangle and a function that gives a colour for the middle of a pixel; `Paint` cuts the
 * rectangle to the picture and mixes each colour in by its alpha. Edges are smooth because the
 * depth of that middle inside a round-cornered rectangle becomes a share of the alpha. Later calls
 * paint over earlier ones, so their order counts.
 */
#include "engine/web/Canvas.h"

#include "engine/text/Coverage.h"

namespace engine {
namespace {

uint8_t ToByte(float channel) {
    return static_cast<uint8_t>(channel * 255 + 0.5f); // NOLINT(bugprone-incorrect-roundings): never negative.
}

Color ToColor(Pixel pixel) {
    return Color{static_cast<float>(pixel.r), static_cast<float>(pixel.g), static_cast<float>(pixel.b),
                 static_cast<float>(pixel.a)} *
           (1.0f / 255);
}

Pixel ToOpaquePixel(Color color) {
    return {ToByte(color.r), ToByte(color.g), ToByte(color.b), 255};
}

/// How far the point lies inside a rectangle with round corners; negative outside.
float DepthIn(const Rect& area, float cornerRadius, Vec2 point) {
    const Vec2 half = area.Size() / 2;
    // No radius exceeds half the shorter side, so an overlarge one gives fully round ends.
    const float radius = std::min({cornerRadius, half.x, half.y});
    // Both are measured from the middle of the corner's circle, with all four corners folded into
    // one. In an area of 100 by 40 with radius 10, a point 2 pixels from the left edge at half
    // height has x = 48 - 50 + 10 = 8 and y = -10, so its depth is 10 - 8 = 2.
    const float x = std::abs(point.x - area.Center().x) - half.x + radius;
    const float y = std::abs(point.y - area.Center().y) - half.y + radius;
    return radius - (x > 0 && y > 0 ? Vec2{x, y}.Length() : std::max(x, y));
}

/// How much of a pixel a shape covers whose edge lies so far beyond the pixel's middle.
float Covered(float depth) {
    // An edge right through the middle covers half; from half a pixel inside it is all, from half
    // a pixel outside nothing.
    return Clamp01(depth + 0.5f);
}

/// `place` goes from (0, 0) at the top left to (1, 1).
Color Sample(const Image& picture, Vec2 place) {
    // Pixels have their middles at halves: in a picture 4 wide, the place 0.5 gives 1.5, an even
    // mix of pixels 1 and 2. At the borders the outermost pixel is used alone.
    const float x = std::max(Clamp01(place.x) * static_cast<float>(picture.width) - 0.5f, 0.0f);
    const float y = std::max(Clamp01(place.y) * static_cast<float>(picture.height) - 0.5f, 0.0f);
    const int left = static_cast<int>(x);
    const int top = static_cast<int>(y);
    const auto along = [&](int row) {
        const Color first = ToColor(picture.At(left, row));
        const Color second = ToColor(picture.At(std::min(left + 1, picture.width - 1), row));
        return first + (second - first) * (x - std::floor(x));
    };
    const Color upper = along(top);
    return upper + (along(std::min(top + 1, picture.height - 1)) - upper) * (y - std::floor(y));
}

} // namespace

Canvas::Canvas(int width, int height, Color ground) : mImage(Image::Filled(width, height, ToOpaquePixel(ground))) {}

template <class ColorAt> void Canvas::Paint(const Rect& area, const ColorAt& colorAt) {
    const auto within = [](float place, int size) {
        // Clamped before the cast, since a float beyond the range of int must not be converted.
        return static_cast<int>(std::clamp(place, 0.0f, static_cast<float>(size)));
    };
    const int left = within(area.min.x, mImage.width);
    const int right = within(std::ceil(area.max.x), mImage.width);
    const int bottom = within(std::ceil(area.max.y), mImage.height);
    for (int y = within(area.min.y, mImage.height); y < bottom; ++y) {
        for (int x = left; x < right; ++x) {
            const Color color = colorAt(Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});
            if (color.a <= 0) continue;
            const Color below = ToColor(mImage.At(x, y));
            mImage.At(x, y) = ToOpaquePixel(below + (color - below) * color.a);
        }
    }
}

void Canvas::Fill(const Rect& area, float cornerRadius, Color color) {
    if (color.a <= 0) return;
    const Vec2 end{static_cast<float>(mImage.width), static_cast<float>(mImage.height)};
    // Each pixel's middle is at least half a pixel inside here, so blending would give the same
    // colour, only slower.
    if (color.a >= 1 && cornerRadius <= 0 && area.Contains({}) && area.Contains(end)) { // A page's ground.
        std::ranges::fill(mImage.pixels, ToOpaquePixel(color));
        return;
    }
    Paint(area, [&](Vec2 point) { return color.WithAlpha(color.a * Covered(DepthIn(area, cornerRadius, point))); });
}

void Canvas::Outline(const Rect& area, float cornerRadius, float width, Color color) {
    Paint(area, [&](Vec2 point) {
        const float depth = DepthIn(area, cornerRadius, point);
        // What lies inside the edge, less what lies more than `width` inside. For a width of 2,
        // depth 1 gives 1 - 0, depth 2 gives 1 - 0.5, and depth 3 gives 1 - 1, which is nothing.
        return color.WithAlpha(color.a * (Covered(depth) - Covered(depth - width)));
    });
}

void Canvas::Stamp(const Coverage& glyph, Vec2 pen, Color color) {
    // Whole pixels make each pixel's middle fall into exactly one cell of the glyph. `top` counts
    // upwards from the baseline while y runs downwards, hence the minus.
    const Vec2 corner{std::round(pen.x) + static_cast<float>(glyph.left),
                      std::round(pen.y) - static_cast<float>(glyph.top)};
    const Vec2 size{static_cast<float>(glyph.width), static_cast<float>(glyph.height)};
    Paint({corner, corner + size}, [&](Vec2 point) {
        const uint8_t covered = glyph.At(static_cast<int>(point.x - corner.x), static_cast<int>(point.y - corner.y));
        return color.WithAlpha(color.a * static_cast<float>(covered) / 255);
    });
}

void Canvas::Paste(const Image& picture, const Rect& place, const Rect& area, float cornerRadius) {
    const Vec2 size = place.Size();
    // The size is a divisor below.
    if (size.x <= 0 || size.y <= 0) return;
    Paint(place, [&](Vec2 point) {
        const Color color = Sample(picture, {(point.x - place.min.x) / size.x, (point.y - place.min.y) / size.y});
        return color.WithAlpha(color.a * Covered(DepthIn(area, cornerRadius, point)));
    });
}

} // namespace engine
