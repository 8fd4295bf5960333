/*
 * Turns a text into letters with widths and positioned glyphs. It is cut into letters, a font is
 * found for each, and neighbours with the same font are gathered in a run and shaped together,
 * which writes glyphs and advances back into the result. Every letter keeps its entry even if it
 * shows nothing, so indices agree between letters, fonts and line ends.
 */
#include "engine/text/ShapedText.h"

#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"

namespace engine {
namespace {

constexpr std::string_view kMissingLetter = "□";

/// Gathers neighbouring letters of one font, and shapes them together.
class Run {
public:
    explicit Run(ShapedText& shaped) : mShaped(shaped) {}

    /// Gives the newest letter its look.
    void Add(const Font& font, std::string_view letter) {
        if (&font != mFont) Finish();
        mFont = &font;
        mText += letter;
        mLetterOfByte.resize(mText.size(), static_cast<uint32_t>(mShaped.letters.size() - 1));
    }

    void Finish() {
        if (mText.empty()) return;
        mFont->Shape(mText, mGlyphs);
        for (const Font::Glyph& glyph : mGlyphs) {
            const uint32_t index = mLetterOfByte[glyph.source];
            ShapedText::Letter& letter = mShaped.letters[index];
            // The advance so far is where the pen stands within the letter, so it is added to only
            // after the glyph is placed. Blanks get a width but no glyph.
            if (letter.kind == ShapedText::Kind::Shape)
                mShaped.glyphs.push_back({mFont, glyph.id, index, glyph.offset + Vec2{letter.advance, 0}});
            letter.advance += glyph.advance;
        }
        mText.clear();
        mLetterOfByte.clear();
    }

private:
    ShapedText& mShaped;
    const Font* mFont = nullptr;
    std::string mText;
    std::vector<uint32_t> mLetterOfByte;
    std::vector<Font::Glyph> mGlyphs;
};

ShapedText::Kind KindOf(char32_t codePoint) {
    if (IsLineBreak(codePoint)) return ShapedText::Kind::LineBreak;
    return IsBlank(codePoint) ? ShapedText::Kind::Blank : ShapedText::Kind::Shape;
}

} // namespace

ShapedText ShapedText::From(std::string_view text, FontChain& fonts) {
    std::vector<std::string_view> letters;
    for (size_t begin = 0; begin < text.size(); begin += letters.back().size())
        letters.push_back(FirstLetters(text.substr(begin), 1));
    const std::vector<const Font*> fontOf = fonts.FontsFor(letters);

    ShapedText shaped;
    Run run(shaped);
    std::u32string firsts;
    for (size_t i = 0; i < letters.size(); ++i) {
        std::string_view letter = letters[i];
        size_t firstSize = 0;
        const char32_t first = ReadCodePoint(letter, firstSize);
        shaped.letters.push_back({.offset = static_cast<uint32_t>(letter.data() - text.data()), .kind = KindOf(first)});
        firsts += first;

        if (IsInvisible(first)) {
            // The letter keeps an advance of 0, and those on its two sides are shaped apart.
            run.Finish();
            continue;
        }
        const Font* font = fontOf[i];
        // Text fonts have "♥", but no newer emoji.
        if (!font && !IsRareSign(first) && Fonts::Get().onMissingLetter) Fonts::Get().onMissingLetter();
        if (!font && !IsEmoji(letter)) {
            letter = IsBlank(first) ? " " : kMissingLetter;
            font = fonts.FontFor(letter);
        }
        if (font) run.Add(*font, letter);
    }
    // The last run is still waiting to be shaped.
    run.Finish();
    const std::vector<LineEnd> ends = FindLineEnds(firsts);
    for (size_t i = 0; i < ends.size(); ++i) shaped.letters[i].lineEnd = ends[i];
    return shaped;
}

} // namespace engine
