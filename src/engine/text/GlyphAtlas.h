#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/core/Service.h"

#include <map>
#include <vector>

namespace engine {

struct Coverage;
class Font;
class Texture;

/// The pictures of all glyphs in use, white, on one sheet, so that texts of any font and size draw together.
/// When the sheet is full a new one begins; the old one lives as long as a text still draws from it.
class GlyphAtlas : public Service<GlyphAtlas> {
public:
    struct Picture {
        Asset<Texture> sheet; ///< Null if there is nothing to see.
        Rect uv;              ///< `min` is what the lower left corner shows.
        Rect area;            ///< Around the pen, in fractions of the size.
    };

    /// The size at which to rasterise letters that are to be so many pixels high on the screen: one of a few steps,
    /// so that a growing window needs few, and a little larger, so that it stays crisp between pixels.
    static int PixelSizeFor(float screenSize);

    /// Rasterises on first use; only for the time of drawing. `outline` is as in `TextEffects`; 0 gives the bare glyph.
    Picture PictureOf(const Font& font, uint32_t glyph, int pixelSize, float outline);

private:
    struct Key {
        uint32_t font = 0;
        uint32_t glyph = 0;
        int pixelSize = 0;
        int radiusInQuarters = 0;

        auto operator<=>(const Key&) const = default;
    };
    struct Shelf {
        int top = 0;
        int height = 0;
        int filled = 0;
    };

    Picture Add(const Coverage& coverage, int pixelSize);
    Shelf& ShelfFor(int width, int height);

    std::shared_ptr<Texture> mSheet;
    std::vector<Shelf> mShelves;
    std::map<Key, Picture> mPictures;
};

} // namespace engine
