/*
 * Turns bytes of a few encodings into valid UTF-8. A byte-order mark for wide units leads to
 * `DecodeWide`, which goes unit by unit; all else is taken for UTF-8 and handed on unchanged if it
 * has no fault. What can't be decoded becomes a replacement mark, and the offset of the first one
 * is kept.
 */
#include "engine/text/Decode.h"

#include "engine/text/Unicode.h"

#include <utf8proc.h>

#include <array>
#include <cstring>

namespace engine {
namespace {

using namespace std::string_view_literals;

constexpr std::string_view kUtf8Mark = "\xEF\xBB\xBF";

struct WideEncoding {
    std::string_view mark; ///< As long as one unit.
    bool bigEndian;
};

// The first mark begins like the third, so the order counts.
constexpr std::array<WideEncoding, 4> kWideEncodings{
    {{"\xFF\xFE\0\0"sv, false}, {"\0\0\xFE\xFF"sv, true}, {"\xFF\xFE", false}, {"\xFE\xFF", true}}};

void AppendReplacement(DecodedText& text) {
    // Taken before the mark is appended, so it is the mark's own offset in the output, not one in
    // the input.
    if (!text.firstFault) text.firstFault = text.utf8.size();
    AppendCodePoint(text.utf8, kReplacementMark);
}

// The caller makes sure that a whole unit is there. Little-endian 41 00 is read from its end and
// gives 0x0041.
uint32_t FirstUnit(std::string_view bytes, WideEncoding encoding) {
    const size_t width = encoding.mark.size();
    uint32_t unit = 0;
    for (size_t i = 0; i < width; ++i) {
        unit = unit << 8 | static_cast<uint8_t>(bytes[encoding.bigEndian ? i : width - 1 - i]);
    }
    return unit;
}

DecodedText DecodeWide(std::string_view bytes, WideEncoding encoding) {
    const size_t width = encoding.mark.size();
    DecodedText text;
    for (bytes.remove_prefix(width); bytes.size() >= width;) {
        uint32_t letter = FirstUnit(bytes, encoding);
        bytes.remove_prefix(width);
        const bool opensPair = width == 2 && (letter & 0xFC00) == 0xD800 && bytes.size() >= width;
        if (opensPair && (FirstUnit(bytes, encoding) & 0xFC00) == 0xDC00) {
            // Each half of a surrogate pair carries ten bits: D83D DE00 gives 0x10000 + (0x3D <<
            // 10 | 0x200) = 0x1F600.
            letter = 0x10000 + ((letter & 0x3FF) << 10 | (FirstUnit(bytes, encoding) & 0x3FF));
            bytes.remove_prefix(width);
        }
        // Fails for a surrogate without its partner and for anything above 0x10FFFF.
        if (utf8proc_codepoint_valid(static_cast<int32_t>(letter))) AppendCodePoint(text.utf8, letter);
        else AppendReplacement(text);
    }
    // Bytes too few for a last unit become one mark together.
    if (!bytes.empty()) AppendReplacement(text);
    return text;
}

bool EightAreAscii(const char* bytes) {
    uint64_t eight = 0;
    // Copied because the bytes may not be aligned for a 64-bit read.
    std::memcpy(&eight, bytes, sizeof eight);
    return (eight & 0x8080808080808080) == 0;
}

/// How many bytes at the start are surely good: a run of ASCII or one character. 0 for a broken byte.
size_t GoodBytes(std::string_view bytes) {
    if (bytes.size() >= sizeof(uint64_t) && EightAreAscii(bytes.data())) return sizeof(uint64_t);
    if (static_cast<uint8_t>(bytes.front()) < 0x80) return 1;
    // Nearly all that isn't ASCII has three bytes. What a byte of 0xe0 or 0xed begins needs a closer look.
    const auto follows = [&](size_t i) { return (static_cast<uint8_t>(bytes[i]) & 0xc0) == 0x80; };
    const auto first = static_cast<uint8_t>(bytes.front());
    // After 0xe0 an overlong form could follow, after 0xed a surrogate; both have well-formed
    // continuation bytes, so utf8proc must judge them.
    if (bytes.size() >= 3 && first > 0xe0 && first < 0xf0 && first != 0xed && follows(1) && follows(2)) return 3;
    int32_t letter = 0;
    const auto length = utf8proc_iterate(reinterpret_cast<const uint8_t*>(bytes.data()), std::ssize(bytes), &letter);
    // utf8proc reports errors as negative lengths.
    return length > 0 ? length : 0;
}

size_t ValidUtf8Length(std::string_view bytes) {
    size_t valid = 0;
    // `good` starts at 1 only to enter the loop; a 0 ends it at the broken byte.
    for (size_t good = 1; good > 0 && valid < bytes.size(); valid += good) good = GoodBytes(bytes.substr(valid));
    return valid;
}

} // namespace

DecodedText DecodeText(std::string bytes) {
    for (const WideEncoding encoding : kWideEncodings) {
        if (bytes.starts_with(encoding.mark)) return DecodeWide(bytes, encoding);
    }
    if (bytes.starts_with(kUtf8Mark)) bytes.erase(0, kUtf8Mark.size());
    if (ValidUtf8Length(bytes) == bytes.size()) return {std::move(bytes)};

    DecodedText text;
    for (std::string_view rest = bytes;;) {
        const size_t valid = ValidUtf8Length(rest);
        text.utf8 += rest.substr(0, valid);
        if (valid == rest.size()) return text;
        AppendReplacement(text);
        // Skips just the one broken byte: "a", 0xFF, "b" gives "a", a mark and "b", with the first
        // fault at 1. A character cut short may thus leave several marks.
        rest.remove_prefix(valid + 1);
    }
}

} // namespace engine
