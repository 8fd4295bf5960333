#pragma once

#include "engine/text/FontChain.h"
#include "engine/text/TextFormat.h"

#include <span>

namespace engine {

struct ColorChange;
struct ShapedText;
struct WrappedLine;

struct PlacedGlyph {
    const Font* font = nullptr;
    uint32_t id = 0;
    uint32_t letter = 0;        ///< How many letters come before its own.
    Vec2 position;              ///< Of the pen, on the baseline.
    std::optional<Color> color; ///< From markup.
};

/// Where the letters of a text stand around the origin. It needs no screen and draws nothing: see `TextMesh`.
/// A line is as high as the size, with its font's "H" in the middle. Offsets are bytes of `PlainText`.
class TextLayout {
public:
    /// Costs only a comparison unless text, format or the fonts of the role have changed: call it before each use.
    void Update(std::string_view text, const TextFormat& format);
    /// Changes with each new layout.
    uint32_t Revision() const { return mRevision; }

    /// Without markup.
    std::string_view PlainText() const { return mPlainText; }
    /// Around all lines.
    const Rect& Bounds() const { return mBounds; }
    /// The size in use, which is smaller than the format's if the text was shrunk to fit.
    float FontSize() const { return mFontSize; }
    size_t LineCount() const { return mLines.size(); }
    /// Those on the lines that are shown, with blanks and line breaks.
    size_t LetterCount() const { return mLetters.size(); }
    std::span<const PlacedGlyph> Glyphs() const { return mGlyphs; }

    /// Without width, as high as its line, before the letter at `offset`.
    Rect CaretAt(size_t offset) const;
    /// The place for the caret that is nearest to a point.
    size_t OffsetAt(Vec2 point) const;

private:
    struct Letter {
        size_t begin = 0;
        size_t end = 0;
        float left = 0;
        float right = 0;
        size_t line = 0;
    };
    struct Line {
        size_t firstLetter = 0;
        size_t offset = 0;
        Vec2 start; ///< Its left end, at half height.
    };

    void PlaceLetters(const ShapedText& shaped, std::span<const WrappedLine> lines);
    void PlaceGlyphs(const ShapedText& shaped, std::span<const ColorChange> colors);

    std::string mText;
    TextFormat mFormat;
    uint32_t mFontsRevision = 0;
    uint32_t mRevision = 0;

    std::string mPlainText;
    FontChain mFonts;
    float mFontSize = 0;
    Rect mBounds;
    std::vector<Line> mLines;
    std::vector<Letter> mLetters;
    std::vector<PlacedGlyph> mGlyphs;
};

} // namespace engine
