#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/core/Result.h"
#include "engine/text/Coverage.h"

#include <vector>

namespace engine {

/// One typeface. Its measures are fractions of the text's size.
class Font {
public:
    struct Glyph {
        uint32_t id = 0;
        uint32_t source = 0; ///< The byte of the shaped text that it stems from.
        Vec2 offset;
        float advance = 0;
    };

    /// "fonts/<name>.otf"
    static Result<Asset<Font>> Load(Assets& assets, std::string_view name);
    Font(std::string_view name, std::string bytes);
    ~Font();

    std::string_view Name() const { return mName; }
    /// No other font of this run has it.
    uint32_t Serial() const { return mSerial; }

    /// A letter without an outline counts as missing, blanks excepted: some fonts hold thousands of those.
    bool Has(char32_t codePoint) const;
    /// The height of the font's "H".
    float CapitalHeight() const;
    /// From the baseline up to the foot of the "H": negative where Latin letters stand level with Korean ones.
    float CapitalFoot() const;

    /// Replaces `glyphs` by those of one run of text, kerned, from left to right.
    void Shape(std::string_view text, std::vector<Glyph>& glyphs) const;
    Coverage Rasterize(uint32_t glyph, int pixelSize) const;

private:
    struct Faces;

    std::string mName;
    uint32_t mSerial;
    std::unique_ptr<Faces> mFaces;
};

} // namespace engine
