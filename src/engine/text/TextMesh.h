#pragma once

#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextFormat.h"

#include <limits>
#include <optional>

namespace engine {

class Material;
class Painter;
class TextLayout;
struct Vertex;

constexpr size_t kAllLetters = std::numeric_limits<size_t>::max();

/// How a layout is drawn. Changing its colours, place or number of letters costs nothing.
struct TextPaint {
    Transform toWorld;
    Color color; ///< Its alpha fades the effects too.
    TextEffects effects;
    const Material* material = nullptr;
    size_t letterLimit = kAllLetters; ///< Only so many of the first letters show, each in its final place.
};

/// Draws one layout: all shadows, then all outlines, then all faces. It fetches the picture of a glyph when that
/// comes into view, and keeps it until the layout or its size on the screen changes.
class TextMesh {
public:
    /// All that drawing may touch, in the layout's space.
    static Rect Reach(const TextLayout& layout, const TextEffects& effects);

    /// The size at which its letters are rasterised when they are shown like this.
    static int PixelSizeIn(const Painter& painter, const TextLayout& layout, const Transform& toWorld);

    void Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint);
    /// For a text whose quads are kept: appends all of them, in view or not, and answers their sheet.
    /// Null if there are none, or if they lie on several sheets: then it has to be drawn.
    const Texture* Append(std::vector<Vertex>& quads, const TextLayout& layout, const TextPaint& paint, int pixelSize);
    /// For a text that won't be seen for a while: lets go of its atlas sheets.
    void Release() { *this = {}; }

private:
    /// What the pictures were fetched for.
    struct Purpose {
        uint32_t layoutRevision = 0;
        int pixelSize = 0;
        float outline = 0;

        bool operator==(const Purpose&) const = default;
    };

    /// One for each glyph.
    using Pictures = std::vector<std::optional<GlyphAtlas::Picture>>;

    struct Layer {
        Pictures& pictures;
        float outline = 0;
        Vec2 shift;
        Color color;
        bool takesMarkup = false;
    };

    /// `room(sheet)` gives the four vertices for each glyph whose pen is `inView`.
    template <class Room>
    void Fill(const TextLayout& layout, const TextPaint& paint, int pixelSize, const Rect& inView, Room room);
    template <class Room>
    void FillLayer(const TextLayout& layout, const TextPaint& paint, const Layer& layer, const Rect& inView,
                   Room room) const;

    Purpose mPurpose;
    Pictures mFaces;
    Pictures mOutlines;
};

} // namespace engine
