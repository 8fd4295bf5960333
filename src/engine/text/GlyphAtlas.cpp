/*
 * Packs rasterised glyphs into one sheet and remembers where each lies. A request is looked up by
 * font, glyph, pixel size and outline radius; if it is new, the glyph is rasterised, grown by the
 * radius, given a margin and put on a shelf. Shelves are rows that fill from left to right and are
 * stacked downwards. When no shelf has room and no new one fits, a fresh sheet replaces the
 * current one and all remembered places are forgotten.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/render/Texture.h"
#include "engine/text/Font.h"

namespace engine {
namespace {

constexpr int kSheetSize = 2048;
/// Clear pixels around each glyph. Its quad ends in their middle, so that filtering picks up nothing from beyond.
constexpr int kMargin = 2;
/// Shelves are a multiple of this high.
constexpr int kShelfStep = 8;
constexpr std::array kPixelSizes{12, 17, 24, 34, 48, 68, 96, 136, 192, 272, 384};

Image WithMargin(const Coverage& coverage) {
    Image image = Image::Filled(coverage.width + 2 * kMargin, coverage.height + 2 * kMargin, {});
    for (int y = 0; y < coverage.height; ++y) {
        for (int x = 0; x < coverage.width; ++x) {
            const uint8_t white = coverage.At(x, y); // Premultiplied.
            image.At(x + kMargin, y + kMargin) = {white, white, white, white};
        }
    }
    return image;
}

Vec2 ToVec2(int x, int y) {
    return {static_cast<float>(x), static_cast<float>(y)};
}

} // namespace

// The search stops before the last step, so the result can always be read and anything larger gets
// 384. For 100 pixels the lesser of 140 and 116 is wanted, which gives 136.
int GlyphAtlas::PixelSizeFor(float screenSize) {
    const float wanted = std::min(screenSize * 1.4f, screenSize + 16);
    return *std::lower_bound(kPixelSizes.begin(), kPixelSizes.end() - 1, wanted);
}

GlyphAtlas::Picture GlyphAtlas::PictureOf(const Font& font, uint32_t glyph, int pixelSize, float outline) {
    // Half the outline lies outside the edge. The radius is rounded to quarters of a pixel, so
    // nearly equal outlines share a picture: 0.16 at 48 pixels is 3.84, kept as 15 quarters, and
    // the glyph grows by 3.75.
    const float radius = std::clamp(outline, 0.0f, 0.5f) / 2 * static_cast<float>(pixelSize);
    const Key key{font.Serial(), glyph, pixelSize, static_cast<int>(std::lround(radius * 4))};
    if (const auto known = mPictures.find(key); known != mPictures.end()) return known->second;

    Coverage coverage = font.Rasterize(glyph, pixelSize);
    if (key.radiusInQuarters > 0) coverage = coverage.Grown(static_cast<float>(key.radiusInQuarters) / 4);
    // Must be done before the map is touched, since a new sheet clears the map. Empty pictures are
    // remembered too.
    const Picture picture = Add(coverage, pixelSize);
    return mPictures[key] = picture;
}

GlyphAtlas::Picture GlyphAtlas::Add(const Coverage& coverage, int pixelSize) {
    if (coverage.values.empty() || std::max(coverage.width, coverage.height) > kSheetSize / 2) return {};
    const Image image = WithMargin(coverage);
    Shelf& shelf = ShelfFor(image.width, image.height);
    mSheet->Update(image, shelf.filled, shelf.top);
    const int inset = kMargin / 2;
    // Rows on the sheet count downwards, so the lower left corner has the greater y. A glyph of 10
    // by 20 at the sheet's origin has an image of 14 by 24, and its quad runs from (1, 23) to (13,
    // 1).
    const Vec2 onSheet = ToVec2(shelf.filled + inset, shelf.top + image.height - inset);
    shelf.filled += image.width;

    const Vec2 size = ToVec2(coverage.width + 2 * inset, coverage.height + 2 * inset);
    const Vec2 corner = ToVec2(coverage.left - inset, coverage.top - coverage.height - inset);
    const auto em = static_cast<float>(pixelSize);
    return {.sheet = mSheet,
            .uv = {onSheet / kSheetSize, (onSheet + Vec2{size.x, -size.y}) / kSheetSize},
            .area = {corner / em, (corner + size) / em}};
}

// The reference holds only until the next call, which may move the shelves. A height of 21 is
// rounded up to 24 and accepts shelves from 24 to 36 high, so low glyphs don't waste high shelves.
GlyphAtlas::Shelf& GlyphAtlas::ShelfFor(int width, int height) {
    height = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
    for (Shelf& shelf : mShelves) {
        const bool suits = shelf.height >= height && shelf.height <= height * 3 / 2;
        if (suits && shelf.filled + width <= kSheetSize) return shelf;
    }
    // Without a sheet the top counts as its lower end, so that the first call begins one.
    const int top = mSheet ? mShelves.back().top + mShelves.back().height : kSheetSize;
    if (top + height <= kSheetSize) return mShelves.emplace_back(top, height);

    mSheet = Texture::Unwritten(kSheetSize, kSheetSize);
    mPictures.clear();
    mShelves.clear();
    return mShelves.emplace_back(0, height);
}

} // namespace engine
