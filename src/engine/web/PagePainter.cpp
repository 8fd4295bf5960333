/*
 * Answers what litehtml asks about fonts, words and files while a page is read and laid out, and
 * paints the result on a `Canvas`. Fonts come first: `create_font` keeps a pen, and its number
 * comes back whenever text is measured or drawn. Pictures must have gone through `load_image`
 * before their size is asked for or they are painted. Files come solely from the map handed in,
 * but names that are looked up are noted even if they lead nowhere. Lengths from litehtml are
 * whole CSS pixels, scaled up for the canvas and back for the answers.
 */
#include "engine/web/PagePainter.h"

#include "engine/render/ImageSize.h"
#include "engine/text/Fonts.h"
#include "engine/text/LineEnds.h"
#include "engine/text/ShapedText.h"
#include "engine/text/Unicode.h"
#include "engine/web/PageLimits.h"

namespace engine {
namespace {

constexpr int kLargestLetters = 96; ///< CSS pixels.
constexpr int kBoldWeight = 600;
constexpr int kLongestPictureSide = 2048;
/// From the top of a line to the baseline, and to its bottom, in fractions of the letters' size.
constexpr float kAscent = 0.96f;
constexpr float kLineHeight = 1.2f;
/// In letters. What is longer may end a line at less fitting places too, so that nothing sticks out of the page.
constexpr size_t kLongestPhrase = 12;

Canvas& CanvasOf(litehtml::uint_ptr context) {
    // The number must be the address of a canvas that lives until the drawing is over;
    // `WebPage::Draw` passes one from its own stack.
    return *std::bit_cast<Canvas*>(context);
}

float ToPixels(int length) {
    return static_cast<float>(length) * WebPage::kZoom;
}

Rect ToRect(const litehtml::position& place) {
    const Vec2 corner{ToPixels(place.x), ToPixels(place.y)};
    return {corner, corner + Vec2{ToPixels(place.width), ToPixels(place.height)}};
}

Color ToColor(litehtml::web_color color) {
    // The channels are packed into one number, so 36, 86 and 184 become 0x2456b8; alpha goes
    // separately, from 0 to 1.
    return Color::Rgb(color.red << 16 | color.green << 8 | color.blue, static_cast<float>(color.alpha) / 255);
}

} // namespace

// The files are kept by reference and must outlive the painter.
PagePainter::PagePainter(const WebPage::Files& files, Vec2 viewSize)
    : mFiles(files), mView(0, 0, ToCssPixels(viewSize.x), ToCssPixels(viewSize.y)) {}

litehtml::uint_ptr PagePainter::create_font(const char*, int size, int weight, litehtml::font_style,
                                            unsigned decoration, litehtml::font_metrics* metrics) {
    // Whatever the page asks for ends up between 1 and 96, so a size of 0 still gives a usable
    // pen.
    const float pixelSize = ToPixels(std::clamp(size, 1, kLargestLetters));
    mPens.push_back({.fonts = Fonts::Get().ChainOf(weight >= kBoldWeight ? FontRole::Title : FontRole::Description),
                     .pixelSize = static_cast<int>(pixelSize),
                     .underlines = (decoration & litehtml::font_decoration_underline) != 0});
    metrics->height = ToCssPixels(pixelSize * kLineHeight);
    metrics->ascent = ToCssPixels(pixelSize * kAscent);
    // Taken as the remainder, so that both parts add up to the height in spite of rounding.
    metrics->descent = metrics->height - metrics->ascent;
    metrics->x_height = ToCssPixels(pixelSize / 2);
    // Blanks need drawing only where an underline has to run on between the words.
    metrics->draw_spaces = mPens.back().underlines;
    // The count after adding is the pen's number, so the first is 1 and 0 is left to mean no font.
    return mPens.size();
}

int PagePainter::text_width(const char* text, litehtml::uint_ptr font) {
    // Without words to measure there is no text to shape, which is the costly part.
    if (font == 0 || mOverlooksWords) return 0;
    Pen& pen = mPens[font - 1];
    float width = 0;
    for (const ShapedText::Letter& letter : ShapedText::From(text, pen.fonts).letters) width += letter.advance;
    // Advances are fractions of the letters' size. They are rounded once as a sum, so that errors
    // don't pile up letter by letter.
    return ToCssPixels(width * static_cast<float>(pen.pixelSize));
}

void PagePainter::draw_text(litehtml::uint_ptr canvas, const char* text, litehtml::uint_ptr font,
                            litehtml::web_color color, const litehtml::position& place) {
    if (font == 0) return;
    Pen& pen = mPens[font - 1];
    const auto size = static_cast<float>(pen.pixelSize);
    const Rect box = ToRect(place);
    // Goes to CSS pixels and back, so that the baseline is the one `create_font` reported as the
    // ascent.
    const float baseline = box.min.y + ToPixels(ToCssPixels(size * kAscent));
    const ShapedText shaped = ShapedText::From(text, pen.fonts);

    float x = box.min.x;
    size_t letter = 0;
    // Moves past the letters before this glyph's own. Glyphs of the same letter thus share a
    // start, and a letter without a glyph still takes its room: from letter 0 to letter 2, the
    // advances of 0 and 1 are added.
    for (const ShapedText::Glyph& glyph : shaped.glyphs) {
        while (letter < glyph.letter) x += shaped.letters[letter++].advance * size;
        // Each glyph is rasterized once for a pen, whose size is fixed. The font belongs to the
        // key because a chain can draw on several, and glyph numbers mean something only within
        // one font.
        const auto [known, isNew] = pen.glyphs.try_emplace({glyph.font, glyph.id});
        if (isNew) {
            known->second = glyph.font->Rasterize(glyph.id, pen.pixelSize);
            // Words in the title font stand on one line with the others.
            known->second.top -= static_cast<int>(std::lround(glyph.font->CapitalFoot() * size));
        }
        const Vec2 start{x + glyph.offset.x * size, baseline - glyph.offset.y * size};
        CanvasOf(canvas).Stamp(known->second, start, ToColor(color));
    }
    if (pen.underlines)
        CanvasOf(canvas).Fill({{box.min.x, baseline + ToPixels(2)}, {box.max.x, baseline + ToPixels(3)}}, 0,
                              ToColor(color));
}

void PagePainter::transform_text(std::string& text, litehtml::text_transform transform) {
    if (transform == litehtml::text_transform_uppercase) text = ToUpper(text);
    if (transform == litehtml::text_transform_lowercase) text = ToLower(text);
}

/// litehtml may end a line behind each "word" that it is given.
void PagePainter::split_text(const char* text, const std::function<void(const char*)>& onWord,
                             const std::function<void(const char*)>& onBlank) {
    // A page that is only read is never laid out, so the text can stay in one piece.
    if (mOverlooksWords) return onWord(text);
    const std::string_view whole = text;
    std::u32string letters;
    std::vector<size_t> offsets;
    // Line ends are found by letter but words are cut from bytes, so `offsets` tells where each
    // letter begins. The whole size is added at the end, so that the last word has an end too.
    for (size_t offset = 0; offset < whole.size(); offset = NextLetter(whole, offset)) {
        offsets.push_back(offset);
        size_t behind = offset;
        letters += ReadCodePoint(whole, behind);
    }
    offsets.push_back(whole.size());

    const std::vector<LineEnd> ends = FindLineEnds(letters);
    const auto isBlank = [&](size_t i) {
        return std::u32string_view(U" \t\n\r\f").find(letters[i]) != std::u32string::npos;
    };
    // `ends[i]` tells how well a line may end behind letter i. The word grows until such an end is
    // at least as good as `least`, or a blank or the limit comes. It has at least one letter, so
    // the loop below always moves on.
    const auto endOfWord = [&](size_t begin, LineEnd least, size_t limit) {
        size_t end = begin + 1;
        while (end < limit && !isBlank(end) && ends[end - 1] < least) ++end;
        return end;
    };
    for (size_t begin = 0, end = 0; begin < letters.size(); begin = end) {
        const size_t limit = std::min(begin + kLongestPhrase + 1, letters.size());
        end = isBlank(begin) ? begin + 1 : endOfWord(begin, LineEnd::Gladly, limit);
        // The limit lies one letter beyond the longest phrase, so reaching 13 letters shows that
        // no good end came within 12. The word is then cut anew from the same beginning, at the
        // first end that is merely possible. A phrase of exactly 12 stays whole.
        if (end - begin > kLongestPhrase) end = endOfWord(begin, LineEnd::InWord, letters.size());
        const std::string word(whole.substr(offsets[begin], offsets[end] - offsets[begin]));
        (isBlank(begin) ? onBlank : onWord)(word.c_str());
    }
}

void PagePainter::draw_list_marker(litehtml::uint_ptr canvas, const litehtml::list_marker& marker) {
    const Rect dot = ToRect(marker.pos);
    // The canvas cuts the radius to half the box, so a square box of 6 pixels becomes a disc with
    // radius 3.
    CanvasOf(canvas).Fill(dot, dot.Size().x, ToColor(marker.color));
}

void PagePainter::PaintBackground(litehtml::uint_ptr canvas, const litehtml::background_paint& paint) {
    const Rect area = ToRect(paint.clip_box);
    // One corner speaks for all four, since the canvas knows a single radius.
    const float radius = ToPixels(paint.border_radius.top_left_x);
    CanvasOf(canvas).Fill(area, radius, ToColor(paint.color));

    const auto picture = mPictures.find(paint.image);
    // The colour alone remains if the picture was never loaded.
    if (picture == mPictures.end()) return;
    const Rect place = ToRect({paint.position_x, paint.position_y, paint.image_size.width, paint.image_size.height});
    CanvasOf(canvas).Paste(picture->second, place, area, radius);
}

void PagePainter::draw_borders(litehtml::uint_ptr canvas, const litehtml::borders& borders,
                               const litehtml::position& place, bool) {
    const auto widthOf = [](const litehtml::border& side) {
        // The styles for no border and for a hidden one come first in litehtml's enum, and both
        // count as no width.
        return side.style > litehtml::border_style_hidden ? ToPixels(side.width) : 0;
    };
    Canvas& target = CanvasOf(canvas);
    const Rect box = ToRect(place);
    if (borders.radius.top_left_x > 0) // All sides of a round box look like its top.
        return target.Outline(box, ToPixels(borders.radius.top_left_x), widthOf(borders.top),
                              ToColor(borders.top.color));

    // Sides without width give empty strips. The left and right ones come last, and so lie on top
    // in the corners.
    target.Fill({box.min, {box.max.x, box.min.y + widthOf(borders.top)}}, 0, ToColor(borders.top.color));
    target.Fill({{box.min.x, box.max.y - widthOf(borders.bottom)}, box.max}, 0, ToColor(borders.bottom.color));
    target.Fill({box.min, {box.min.x + widthOf(borders.left), box.max.y}}, 0, ToColor(borders.left.color));
    target.Fill({{box.max.x - widthOf(borders.right), box.min.y}, box.max}, 0, ToColor(borders.right.color));
}

const std::string* PagePainter::FindFile(const std::string& source) {
    // Noted before the search, since `WebPage::FilesNamedIn` hands in no files and wants just
    // these names.
    mNamedFiles.insert(source);
    const auto file = mFiles.find(source);
    return file == mFiles.end() ? nullptr : &file->second;
}

void PagePainter::load_image(const char* source, const char*, bool) {
    const std::string* bytes = FindFile(source);
    if (!bytes || mPictures.contains(source)) return;
    const std::optional<ImageSize> size = ImageSize::Of(*bytes);
    // Checked before decoding, so that an oversized picture never takes memory for its pixels. A
    // side of exactly 2048 still passes.
    if (!size || std::max(size->width, size->height) > kLongestPictureSide) return;
    if (Result<Image> picture = Image::Decode(*bytes)) mPictures.emplace(source, std::move(*picture));
}

void PagePainter::get_image_size(const char* source, const char*, litehtml::size& size) {
    const auto picture = mPictures.find(source);
    size.width = picture == mPictures.end() ? 0 : picture->second.width;
    size.height = picture == mPictures.end() ? 0 : picture->second.height;
}

void PagePainter::import_css(std::string& text, const std::string& source, std::string&) {
    // Each sheet counts once, so that one which imports itself comes to an end.
    if (mNamedFiles.contains(source)) return;
    // A sheet that is missing or has too many rules leaves `text` as it came.
    if (const std::string* sheet = FindFile(source); sheet && !HasTooManyRules(*sheet)) text = *sheet;
}

void PagePainter::get_media_features(litehtml::media_features& media) const {
    media = {};
    media.type = litehtml::media_type_screen;
    media.width = media.device_width = mView.width;
    media.height = media.device_height = mView.height;
    media.color = 8;
}

} // namespace engine
