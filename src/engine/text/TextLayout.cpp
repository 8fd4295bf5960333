/*
 * Turns a text and its format into placed lines, letters and glyphs around the origin. Update
 * strips markup and shapes the plain text, then Fitting picks a size and wraps the letters into
 * lines. PlaceLetters has to run before PlaceGlyphs, since glyphs take their place from the
 * letters and lines it stores. Those two lists refer to each other by index, and the caret queries
 * search them later.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/Fonts.h"
#include "engine/text/Markup.h"
#include "engine/text/Wrapping.h"

namespace engine {
namespace {

constexpr float kUnlimited = std::numeric_limits<float>::infinity();
constexpr float kSmallestSize = 1e-4f;
/// From one baseline to the next, in sizes.
constexpr float kLineStep = 1.25f;
/// Shrinking keeps words whole down to the first of these scales, and gives up at the second.
constexpr float kWholeWordsScale = 0.5f;
constexpr float kSmallestScale = 0.25f;

/// 0 at the left, 1 in the middle, 2 at the right.
int ColumnOf(TextAlign align) {
    return static_cast<int>(align) % 3;
}

/// Fits letters into the box of a format. Spacing shrinks with them, so all is reckoned in sizes.
class Fitting {
public:
    Fitting(const ShapedText& shaped, const TextFormat& format)
        : mShaped(shaped), mFormat(format), mSize(std::max(format.size, kSmallestSize)) {}

    float LetterSpacing() const { return mFormat.spacing.x / mSize; }
    float LineStep() const { return kLineStep + mFormat.spacing.y / mSize; }
    // Three lines without extra spacing take 1 + 2 * 1.25 = 3.5 sizes. `lines` must be at least 1,
    // as the subtraction is unsigned.
    float HeightOf(size_t lines) const { return 1 + LineStep() * static_cast<float>(lines - 1); }

    // Halves the range between a quarter of the wanted size and the whole of it. Size 40 starts
    // with 10 and 40, tries 25 first, and ends with a gap of 30 / 256, about 0.12. `tooLarge` is
    // known not to fit, but the lower end is not tested: if no size tried fits, 10 is the answer,
    // and LinesThatFit drops the lines without room.
    float BestSize() const {
        if (mFormat.overflow != TextOverflow::Shrink || Fits(mSize)) return mSize;
        float fitting = mSize * kSmallestScale;
        float tooLarge = mSize;
        for (int halving = 0; halving < 8; ++halving) {
            const float middle = (fitting + tooLarge) / 2;
            (Fits(middle) ? fitting : tooLarge) = middle;
        }
        return fitting;
    }

    /// The first is kept even if there is no room for it.
    std::vector<WrappedLine> LinesThatFit(float size) const {
        std::vector<WrappedLine> lines = AllLines(size, ColumnOf(mFormat.align) == 1 ? WrapEvenly : Wrap);
        while (lines.size() > 1 && !HasRoomFor(lines.size(), size)) lines.pop_back();
        return lines;
    }

private:
    std::vector<WrappedLine> AllLines(float size, decltype(Wrap)& wrap = Wrap) const {
        // A box without width sets no limit, so such a text breaks only at its own line breaks.
        const bool wraps = mFormat.overflow != TextOverflow::Free && mFormat.box.x > 0;
        return wrap(mShaped.letters, wraps ? mFormat.box.x / size : kUnlimited, LetterSpacing());
    }

    bool HasRoomFor(size_t lines, float size) const {
        if (mFormat.maxLines > 0 && std::cmp_greater(lines, mFormat.maxLines)) return false;
        const bool grows = mFormat.overflow == TextOverflow::GrowHeight || mFormat.overflow == TextOverflow::Free;
        return grows || mFormat.box.y <= 0 || HeightOf(lines) <= mFormat.box.y / size + 1e-3f;
    }

    bool Fits(float size) const {
        // Plain Wrap will do for centred text too: WrapEvenly never answers with more lines, so a
        // height that fits here still does.
        const std::vector<WrappedLine> lines = AllLines(size);
        // At a wanted size of 40, a split word rules out sizes above 20.
        if (size > mSize * kWholeWordsScale && std::ranges::any_of(lines, &WrappedLine::splitsWord)) return false;
        return HasRoomFor(lines.size(), size);
    }

    const ShapedText& mShaped;
    const TextFormat& mFormat;
    float mSize;
};

/// Where something of `size` stands in the format's box.
Rect Aligned(Vec2 size, const TextFormat& format) {
    const int row = static_cast<int>(format.align) / 3;
    const Vec2 side{static_cast<float>(ColumnOf(format.align) - 1), static_cast<float>(1 - row)};
    // The box lies around the origin. Something 100 wide in a box of 400 moves by 150 to either
    // side; with a box of no width, the same sum puts its left end at 0 when aligned left.
    return Rect::Around((format.box - size) / 2 * side, size);
}

} // namespace

void TextLayout::Update(std::string_view text, const TextFormat& format) {
    Fonts& fonts = Fonts::Get();
    if (mFontsRevision != fonts.Revision() || mFormat != format) {
        mFontsRevision = fonts.Revision();
        mFormat = format;
        mFonts = fonts.ChainOf(format.role);
        if (format.font) mFonts.PutFirst(format.font);
    } else if (mText == text) {
        return;
    }
    mText = text;
    // TextMesh compares this to learn that its pictures are out of date.
    ++mRevision;

    std::vector<ColorChange> colors;
    mPlainText = format.markup ? StripMarkup(mText, colors) : mText;
    const ShapedText shaped = ShapedText::From(mPlainText, mFonts);
    const Fitting fitting(shaped, mFormat);
    mFontSize = fitting.BestSize();
    PlaceLetters(shaped, fitting.LinesThatFit(mFontSize));
    PlaceGlyphs(shaped, colors);
}

void TextLayout::PlaceLetters(const ShapedText& shaped, std::span<const WrappedLine> lines) {
    const Fitting fitting(shaped, mFormat);
    const float widest = std::ranges::max(lines, {}, &WrappedLine::width).width;
    mBounds = Aligned(Vec2{widest, fitting.HeightOf(lines.size())} * mFontSize, mFormat);
    const auto offsetOf = [&](size_t letter) -> size_t {
        return letter < shaped.letters.size() ? shaped.letters[letter].offset : mPlainText.size();
    };

    mLines.clear();
    mLetters.clear();
    for (const WrappedLine& line : lines) {
        float pen = Aligned({line.width * mFontSize, 0}, mFormat).min.x;
        const float depth = 0.5f + fitting.LineStep() * static_cast<float>(mLines.size());
        mLines.push_back({line.begin, offsetOf(line.begin), {pen, mBounds.max.y - depth * mFontSize}});
        for (size_t i = line.begin; i < line.end; ++i) {
            const float next = pen + StepOf(shaped.letters[i], fitting.LetterSpacing()) * mFontSize;
            // Lines follow each other without gaps from letter 0, so an index here is also the
            // letter's index in `shaped`. PlaceGlyphs relies on that.
            mLetters.push_back({offsetOf(i), offsetOf(i + 1), pen, next, mLines.size() - 1});
            pen = next;
        }
    }
}

void TextLayout::PlaceGlyphs(const ShapedText& shaped, std::span<const ColorChange> colors) {
    mGlyphs.clear();
    if (shaped.glyphs.empty()) return;
    const float toBaseline = mFonts.First()->CapitalHeight() / 2 * mFontSize;
    std::optional<Color> color;
    for (const ShapedText::Glyph& glyph : shaped.glyphs) {
        // Letters of dropped lines were never placed. The first glyph of one ends the work, which
        // counts on glyphs being in the order of their letters.
        if (glyph.letter >= mLetters.size()) break;
        const Letter& letter = mLetters[glyph.letter];
        // Takes up each change as far as this letter, and the last one wins. The span shrinks, so
        // none is read twice.
        for (; !colors.empty() && colors[0].offset <= letter.begin; colors = colors.subspan(1)) color = colors[0].color;
        const Vec2 pen{letter.left, mLines[letter.line].start.y - toBaseline};
        mGlyphs.push_back({glyph.font, glyph.id, glyph.letter, pen + glyph.offset * mFontSize, color});
    }
}

Rect TextLayout::CaretAt(size_t offset) const {
    if (mLines.empty()) return {};
    Vec2 middle = mLines.back().start;
    // Finds the first letter that ends behind `offset`, so an offset within a letter gives its
    // left side.
    if (const auto letter = std::ranges::upper_bound(mLetters, offset, {}, &Letter::end); letter != mLetters.end()) {
        middle = {letter->left, mLines[letter->line].start.y};
    } else if (mLines.back().firstLetter < mLetters.size()) {
        // Past the last letter. A last line without letters, as after a closing line break, keeps
        // its own start instead.
        middle.x = mLetters.back().right;
    }
    return Rect::Around(middle, {0, mFontSize});
}

size_t TextLayout::OffsetAt(Vec2 point) const {
    if (mLines.empty()) return 0;
    const auto line =
        std::ranges::min_element(mLines, {}, [&](const Line& l) { return std::abs(l.start.y - point.y); });
    // Behind the letter that ends a line, the caret would stand on the next one.
    const size_t end = line + 1 == mLines.end() ? mLetters.size() : line[1].firstLetter - 1;
    size_t offset = line->offset;
    // Passes each letter whose middle lies left of the point: with letters from 0 to 10 and from
    // 10 to 20, x = 12 gives the place between them.
    for (size_t i = line->firstLetter; i < end && point.x > (mLetters[i].left + mLetters[i].right) / 2; ++i) {
        offset = mLetters[i].end;
    }
    return offset;
}

} // namespace engine
