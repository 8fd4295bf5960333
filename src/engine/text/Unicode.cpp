/*
 * Reads, changes and classifies UTF-8 text with the help of utf8proc. ReadCodePoint is the base:
 * it moves on by at least one byte, so the loops built on it end on broken text too. NextLetter
 * joins code points into letters, and counting, cutting, stepping back and composing rest on it.
 * The tests for blanks, signs and the like read the library's property table.
 */
#include "engine/text/Unicode.h"

#include <utf8proc.h>

#include <algorithm>

namespace engine {
namespace {

const utf8proc_property_t& PropertiesOf(char32_t codePoint) {
    return *utf8proc_get_property(static_cast<int32_t>(codePoint));
}

std::string Mapped(std::string_view text, int32_t (*map)(int32_t)) {
    std::string mapped;
    // Only a first guess: a mapped letter may need more bytes, and a broken byte becomes a mark of
    // three.
    mapped.reserve(text.size());
    for (size_t offset = 0; offset < text.size();) {
        AppendCodePoint(mapped, map(static_cast<int32_t>(ReadCodePoint(text, offset))));
    }
    return mapped;
}

} // namespace

char32_t ReadCodePoint(std::string_view text, size_t& offset) {
    const std::string_view rest = text.substr(offset);
    int32_t codePoint = 0;
    const ptrdiff_t length =
        utf8proc_iterate(reinterpret_cast<const uint8_t*>(rest.data()), std::ssize(rest), &codePoint);
    // The library answers a broken sequence with a negative length. Then one byte is skipped, and
    // reading starts afresh behind it.
    offset += length > 0 ? length : 1;
    return length > 0 ? static_cast<char32_t>(codePoint) : kReplacementMark;
}

void AppendCodePoint(std::string& text, char32_t codePoint) {
    // Halves of surrogate pairs and numbers beyond 0x10ffff have no UTF-8 form.
    if (!utf8proc_codepoint_valid(static_cast<int32_t>(codePoint))) codePoint = kReplacementMark;
    uint8_t bytes[4];
    text.append(bytes, bytes + utf8proc_encode_char(static_cast<int32_t>(codePoint), bytes));
}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string codePoints;
    for (size_t offset = 0; offset < text.size();) codePoints += ReadCodePoint(text, offset);
    return codePoints;
}

std::string Composed(std::string_view text) {
    std::string composed;
    for (size_t begin = 0, end = 0; begin < text.size(); begin = end) {
        end = NextLetter(text, begin);
        const std::string_view letter = text.substr(begin, end - begin);
        size_t firstSize = 0;
        ReadCodePoint(letter, firstSize);
        uint8_t* joined = nullptr;
        // "e" with U+0301 becomes U+00E9. If the library fails, as on broken bytes, `joined` stays
        // null and the letter is copied as it was.
        if (firstSize < letter.size())
            utf8proc_map(reinterpret_cast<const uint8_t*>(letter.data()), std::ssize(letter), &joined,
                         static_cast<utf8proc_option_t>(UTF8PROC_STABLE | UTF8PROC_COMPOSE));
        composed += joined ? reinterpret_cast<const char*>(joined) : letter;
        std::free(joined);
    }
    return composed;
}

std::string ToLower(std::string_view text) {
    return Mapped(text, utf8proc_tolower);
}

std::string ToUpper(std::string_view text) {
    // The library makes the capital sharp s of "ß", which hardly a font has.
    return Mapped(text, [](int32_t codePoint) { return codePoint == U'ß' ? codePoint : utf8proc_toupper(codePoint); });
}

size_t NextLetter(std::string_view text, size_t offset) {
    if (offset >= text.size()) return text.size();
    int32_t state = 0;
    auto last = static_cast<int32_t>(ReadCodePoint(text, offset));
    // `ahead` tries the next code point, and `offset` follows only if that belongs to the letter.
    // `state` has to last through the loop, as flags and joined emoji depend on more than two
    // neighbours.
    for (size_t ahead = offset; offset < text.size(); offset = ahead) {
        const auto next = static_cast<int32_t>(ReadCodePoint(text, ahead));
        if (utf8proc_grapheme_break_stateful(last, next, &state)) break;
        last = next;
    }
    return offset;
}

size_t PreviousLetter(std::string_view text, size_t offset) {
    // Only reading forwards tells which halves of a row of flags belong together.
    offset = std::min(offset, text.size());
    size_t begin = 0;
    // Starts from 0 on each call, so the cost grows with the offset. In "abc", offset 2 gives 1.
    for (size_t next = 0; next < offset; next = NextLetter(text, next)) begin = next;
    return begin;
}

size_t CountLetters(std::string_view text) {
    size_t count = 0;
    for (size_t offset = 0; offset < text.size(); offset = NextLetter(text, offset)) ++count;
    return count;
}

std::string_view FirstLetters(std::string_view text, size_t count) {
    size_t end = 0;
    for (; count > 0 && end < text.size(); --count) end = NextLetter(text, end);
    return text.substr(0, end);
}

bool IsBlank(char32_t codePoint) {
    return codePoint == '\t' || PropertiesOf(codePoint).category == UTF8PROC_CATEGORY_ZS;
}

bool IsLineBreak(char32_t codePoint) {
    return (codePoint >= '\n' && codePoint <= '\r') || codePoint == 0x85 || codePoint == 0x2028 || codePoint == 0x2029;
}

bool IsLetterOrDigit(char32_t codePoint) {
    const auto category = PropertiesOf(codePoint).category;
    // Relies on the library's order of categories: letters, then marks, then numbers. So accents
    // in code points of their own count too.
    return category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_NO;
}

bool IsControl(char32_t codePoint) {
    return PropertiesOf(codePoint).category == UTF8PROC_CATEGORY_CC;
}

bool IsInvisible(char32_t codePoint) {
    if (IsControl(codePoint)) return codePoint != '\t';
    // U+2028 and U+2029 are no controls, so line breaks are asked for as well.
    return PropertiesOf(codePoint).ignorable || IsLineBreak(codePoint);
}

bool IsRareSign(char32_t codePoint) {
    // U+20BB7 is such a letter. U+1F600 lies below 0x20000, and so is a rare sign.
    const bool isChinese = codePoint >= 0x20000 && PropertiesOf(codePoint).category == UTF8PROC_CATEGORY_LO;
    return codePoint > 0xffff && !isChinese;
}

bool IsEmoji(std::string_view letter) {
    constexpr char32_t kKeycap = 0x20e3;
    // One code point is enough: "1" alone is no emoji, but followed by U+20E3 it is.
    return std::ranges::any_of(ToCodePoints(letter), [](char32_t codePoint) {
        const unsigned kind = PropertiesOf(codePoint).boundclass;
        return kind == UTF8PROC_BOUNDCLASS_EXTENDED_PICTOGRAPHIC || kind == UTF8PROC_BOUNDCLASS_REGIONAL_INDICATOR ||
               codePoint == kKeycap;
    });
}

} // namespace engine
