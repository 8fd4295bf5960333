#pragma once

#include "engine/text/FontChain.h"
#include "engine/text/LineEnds.h"

namespace engine {

/// A text as one endless line of glyphs, measured in fractions of its size. `TextLayout` breaks and places it.
struct ShapedText {
    enum class Kind : uint8_t { Shape, Blank, LineBreak };

    struct Letter {
        uint32_t offset = 0; ///< Its first byte in the text.
        float advance = 0;
        Kind kind = Kind::Shape;
        LineEnd lineEnd = LineEnd::Never; ///< Behind it.
    };

    struct Glyph {
        const Font* font = nullptr;
        uint32_t id = 0;
        uint32_t letter = 0;
        Vec2 offset; ///< From where its letter begins on the baseline.
    };

    std::vector<Letter> letters;
    std::vector<Glyph> glyphs; ///< In the order of their letters; blanks have none.

    /// An emoji that no font has whole is left out. Any other missing letter shows as a box.
    static ShapedText From(std::string_view text, FontChain& fonts);
};

} // namespace engine
